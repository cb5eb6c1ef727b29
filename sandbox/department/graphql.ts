import type { FastifyInstance } from 'fastify';
import { buildSchema, graphql, type GraphQLSchema } from 'graphql';
import settings from '../../src/assets/settings.json' with { type: 'json' };

type Endpoint = keyof typeof settings.graphqlUrls;

/** Root fields: each gets its arguments and returns the answer. */
type Fields = Record<string, (args: any) => unknown>;

interface Served {
  types: string;
  fields: Fields;
  schema?: GraphQLSchema;
}

/**
 * Adds to a GraphQL endpoint; several rooms may add to the same one. Root fields are given as `extend type Query { … }`
 * and `extend type Mutation { … }`.
 */
export function graphqlEndpoints(server: FastifyInstance) {
  const endpoints = new Map<Endpoint, Served>();

  return (endpoint: Endpoint, types: string, fields: Fields) => {
    const known = endpoints.get(endpoint);
    if (known) {
      known.types += types;
      Object.assign(known.fields, fields);
      return;
    }
    const served: Served = {
      types: `type Query { ready: Boolean } type Mutation { ready: Boolean } ${types}`,
      fields: { ...fields },
    };
    endpoints.set(endpoint, served);
    server.post(settings.graphqlUrls[endpoint], ({ body }) => {
      const { query, variables, operationName } = body as Record<string, any>;
      const schema = (served.schema ??= buildSchema(served.types));
      return graphql({ schema, source: query, variableValues: variables, operationName, rootValue: served.fields });
    });
  };
}
