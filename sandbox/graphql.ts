import type { FastifyInstance } from 'fastify';
import { buildSchema, graphql } from 'graphql';
import settings from '../src/assets/settings.json' with { type: 'json' };

type Endpoint = keyof typeof settings.graphqlUrls;

/** Root fields: each gets its arguments and returns the answer. */
type Fields = Record<string, (args: any) => unknown>;

/** Opens a GraphQL endpoint. Its types are given as `extend type Query { … }`, `type Mutation { … }` and so on. */
export const graphqlEndpoints = (server: FastifyInstance) => (endpoint: Endpoint, types: string, fields: Fields) => {
  const schema = buildSchema(`type Query { ready: Boolean } ${types}`);
  server.post(settings.graphqlUrls[endpoint], ({ body }) => {
    const { query, variables, operationName } = body as Record<string, any>;
    return graphql({ schema, source: query, variableValues: variables, operationName, rootValue: fields });
  });
};
