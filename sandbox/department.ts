import type { FastifyInstance, FastifyRequest } from 'fastify';
import settings from '../src/assets/settings.json' with { type: 'json' };
import type { Store } from './store.ts';
import type { Tokens } from './tokens.ts';

/** What an endpoint gets to answer with. */
export interface Call {
  query: Record<string, string>;
  body: any;
  /** The claims of the token that the request carried. */
  user: Record<string, any>;
}

type Answer = (call: Call) => unknown;
type Check = (request: FastifyRequest) => unknown;

export const ok = (result: unknown = [], more = {}) => ({ dataStatus: true, message: 'Success', result, ...more });
export const refuse = (message: string) => ({ dataStatus: false, message, result: [] });

/** One backend: its endpoints are one line each. What `answer` returns is sent; `undefined` is a 404. */
function backend(server: FastifyInstance, base: string, check: Check = () => true) {
  const route = (method: 'GET' | 'POST') => (path: string, answer: Answer) =>
    server.route({
      method,
      url: base.replace(/\/$/, '') + path,
      async handler(request, reply) {
        const allowed = await check(request);
        if (!allowed) return reply.code(401).send({ message: 'Unauthorized' });
        const call = { query: request.query, body: request.body, user: allowed } as Call;
        const result = await answer(call);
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
    open: backend(server, ''),
  };
}

export type Department = ReturnType<typeof createDepartment>;
