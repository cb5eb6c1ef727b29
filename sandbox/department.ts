import type { FastifyInstance, FastifyRequest } from 'fastify';
import settings from '../src/assets/settings.json' with { type: 'json' };
import { graphqlEndpoints } from './graphql.ts';
import type { Store } from './store.ts';
import type { Tokens } from './tokens.ts';

/** What an endpoint gets to answer with. */
export interface Call {
  query: Record<string, string>;
  body: any;
  /** The claims of the token that the request carried. */
  user: Record<string, any>;
  /** The address that the sandbox was called at. */
  origin: string;
}

/** A record as the app sends it. */
export type Row = Record<string, any>;

type Answer = (call: Call) => unknown;
type Check = (request: FastifyRequest) => unknown;

export const ok = (result: unknown = [], more = {}) => ({ dataStatus: true, message: 'Success', result, ...more });
export const refuse = (message: string) => ({ dataStatus: false, message, result: [] });

let lastId = 1000;

/** Saves a row: one without a key is new and gets one, one with a key replaces the row that has it. */
export function save(rows: Row[], row: Row, key = 'IndexId'): Row {
  const known = rows.findIndex((other) => String(other[key]) === String(row[key]));
  if (known >= 0) return (rows[known] = { ...rows[known], ...row });
  const saved = { ...row, [key]: (lastId += 1) };
  rows.push(saved);
  return saved;
}

/** One backend: its endpoints are one line each. What `answer` returns is sent; `undefined` is a 404. */
function backend(server: FastifyInstance, base: string, check: Check = () => true) {
  const route = (method: 'GET' | 'POST') => (path: string, answer: Answer) =>
    server.route({
      method,
      url: base.replace(/\/$/, '') + path,
      async handler(request, reply) {
        const allowed = await check(request);
        if (!allowed) return reply.code(401).send({ message: 'Unauthorized' });
        const { query, body, protocol, host } = request;
        const result = await answer({ query, body, user: allowed, origin: `${protocol}://${host}` } as Call);
        return result === undefined ? reply.callNotFound() : reply.send(result);
      },
    });
  return { get: route('GET'), post: route('POST') };
}

/** Everything that a part of the department needs to register its endpoints. */
export function createDepartment(server: FastifyInstance, store: Store, tokens: Tokens) {
  const carries =
    (authorization: string): Check =>
    ({ headers }) =>
      headers.authorization === authorization && tokens.read(headers['token']);
  const department = carries(settings.authorization);

  return {
    server,
    store,
    tokens,
    login: backend(server, settings.ulorLoginUrl, ({ headers }) => headers.authorization === settings.authorization),
    ulor: backend(server, settings.ulorApiUrl, department),
    web: backend(server, settings.ulorApiUrlWeb, department),
    forms: backend(server, settings.ulorApiUrl3, department),
    assessment: backend(server, settings.QV_API_URL, department),
    training: backend(server, settings.zarpApiUrl, carries(settings.zarpAuthorization)),
    gateway: backend(server, settings.awsApiUrl, ({ headers }) => headers['x-api-key'] === settings.awsApiKey),
    secondGateway: backend(server, settings.awsApiUrlNew),
    reporting: backend(server, settings.ulor4Django),
    olderAttendance: backend(server, settings.teachattendUrl),
    /** For addresses that need no login and no key. */
    open: backend(server, ''),
    graphql: graphqlEndpoints(server),
  };
}

export type Department = ReturnType<typeof createDepartment>;
