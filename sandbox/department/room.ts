import type { FastifyInstance, FastifyRequest } from 'fastify';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import type { FileSources } from './cdn.ts';
import { graphqlEndpoints } from './graphql.ts';
import type { ObjectStorage } from './storage.ts';
import type { Tokens } from './tokens.ts';

/** A part of the department: the data that it keeps, fresh at every start, and the endpoints that it opens. */
export interface Room<Data> {
  data: (of: DataOf) => Data;
  open?: (department: Department, data: Data) => void;
}

/** Gives a room's data. Endpoints read it when they answer, so a test may change anything in it. */
export type DataOf = <Data>(room: Room<Data>) => Data;

/** A room is named in the list in `rooms.ts`. */
export const room = <Data>(room: Room<Data>) => room;

/** The data of each room is made when it is first asked for; rooms may build on each other's. */
export function dataOfRooms(): DataOf {
  const made = new Map<unknown, unknown>();
  const of: DataOf = <Data>(room: Room<Data>) => {
    if (!made.has(room)) made.set(room, room.data(of));
    return made.get(room) as Data;
  };
  return of;
}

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

/** Bare lists come as null when they are empty. */
export const listOf = (rows: readonly unknown[] = []) => (rows.length ? rows : null);

let lastId = 1000;
export const newId = () => (lastId += 1);

/** Saves a row: one without a key is new and gets one, one with a key replaces the row that has it. */
export function save<T extends object = Row>(rows: T[], row: Partial<T>, key = 'IndexId'): T {
  const idOf = (record: Row) => String(record[key]);
  const known = rows.findIndex((other) => idOf(other) === idOf(row));
  if (known >= 0) return (rows[known] = { ...rows[known], ...row });
  const saved = { ...row, [key]: newId() } as T;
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

interface Parts {
  of: DataOf;
  tokens: Tokens;
  files: FileSources;
  storage: ObjectStorage;
}

/** Everything that a room needs to open its endpoints. */
export function createDepartment(server: FastifyInstance, parts: Parts) {
  const { tokens } = parts;
  const carries =
    (authorization: string): Check =>
    ({ headers }) =>
      headers.authorization === authorization && tokens.read(headers['token']);
  const department = carries(settings.authorization);

  return {
    ...parts,
    server,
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
