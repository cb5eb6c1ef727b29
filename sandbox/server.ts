import { extname } from 'node:path';
import { Readable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import cors from '@fastify/cors';
import sendFiles from '@fastify/static';
import Fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { fileSources, serveFiles } from './department/cdn.ts';
import { createDepartment, dataOfRooms, type Room } from './department/room.ts';
import { serveStorage, type ObjectStorage } from './department/storage.ts';
import { createTokens } from './department/tokens.ts';
import { rooms } from './rooms.ts';

export interface Received {
  method: string;
  /** Below /sandbox, without the query. */
  path: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
  body: any;
}

/** What a test has answered in place of the department: 'drop' cuts the connection, 'lose' does so once all is done. */
type Answer = { status?: number; body?: unknown } | 'drop' | 'lose';

const MEGABYTE = 1024 * 1024;

export async function startSandbox({ port = 0, app }: { port?: number; app?: string } = {}) {
  const server = Fastify({
    bodyLimit: 50 * MEGABYTE,
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true },
  });
  readBodies(server);
  await server.register(cors, { origin: true, methods: ['GET', 'POST', 'PUT'] });
  await server.register(sendFiles, { serve: false, root: import.meta.dirname, preCompressed: true });

  const requests: Received[] = [];
  const answers: { path: Part; answer: Answer }[] = [];
  const holds: { path: Part; released: Promise<void> }[] = [];
  const lost = new WeakSet<object>();

  let speed = Infinity;
  server.addHook('preParsing', async (_request, _reply, payload) =>
    speed === Infinity ? payload : Readable.from(slowly(payload, speed)),
  );
  server.addHook('preHandler', async (request, reply) => {
    if (!request.url.startsWith('/sandbox/')) return;
    const path = decodeURI(request.url.split('?')[0].slice('/sandbox'.length));
    const { method, query, headers, body } = request;
    requests.push({ method, path, query: query as Received['query'], headers, body });

    const prepared = take(answers, path);
    await take(holds, path)?.released;
    if (prepared?.answer === 'drop') cutOff(request, reply);
    else if (prepared?.answer === 'lose') lost.add(request);
    else if (prepared) return reply.code(prepared.answer.status ?? 200).send(prepared.answer.body);
  });
  server.addHook('onSend', async (request, reply) => {
    if (lost.has(request)) cutOff(request, reply);
  });

  const of = dataOfRooms();
  const tokens = createTokens();
  const storage: ObjectStorage = new Map();
  const department = createDepartment(server, { of, tokens, storage, files: fileSources() });
  serveFiles(department);
  serveStorage(department);
  const open = <Data>(room: Room<Data>) => room.open?.(department, of(room));
  for (const room of rooms) open(room as Room<unknown>);

  server.all('/sandbox/*', (_, reply) => reply.callNotFound());
  if (app) serveApp(server, app);

  const url = await server.listen({ port, host: '127.0.0.1' });
  return {
    url,
    /** A room's data: `sandbox.of(leave).applications`. */
    of,
    /** What was uploaded, by its key. */
    storage,
    requests,
    expireTokens: tokens.expire,
    answerNext(path: Part, answer: Answer) {
      answers.push({ path, answer });
    },
    hold(path: Part) {
      const { promise, resolve } = Promise.withResolvers<void>();
      holds.push({ path, released: promise });
      return resolve;
    },
    /** What is sent from now on is read no faster than this (bytes a second): the rest waits in the sender's buffers. */
    slowDown: (limit: number) => void (speed = limit),
    close: () => server.close(),
  };
}

async function* slowly(payload: AsyncIterable<Buffer>, speed: number) {
  for await (const chunk of payload) {
    await wait((chunk.length / speed) * 1000);
    yield chunk;
  }
}

/** Browsers quietly repeat a request when a connection in use just closes; after a broken answer they don't. */
function cutOff(request: FastifyRequest, reply: FastifyReply) {
  reply.hijack();
  request.raw.socket.end('cut off\r\n\r\n');
}

/** Of the path that is meant; a pattern where another path begins alike. */
type Part = string | RegExp;

/** Takes the first entry that is meant for this path out of its list. */
function take<T extends { path: Part }>(list: T[], path: string): T | undefined {
  const index = list.findIndex((entry) => path.match(entry.path));
  return index < 0 ? undefined : list.splice(index, 1)[0];
}

/** JSON is parsed (an empty body is allowed), text stays text, everything else is bytes. */
function readBodies(server: FastifyInstance) {
  server.removeAllContentTypeParsers();
  server.addContentTypeParser('application/json', { parseAs: 'string' }, async (_: unknown, text: string) =>
    text ? JSON.parse(text) : undefined,
  );
  server.addContentTypeParser(/^text\//, { parseAs: 'string' }, async (_: unknown, text: string) => text);
  server.addContentTypeParser('*', { parseAs: 'buffer' }, async (_: unknown, bytes: Buffer) => bytes);
}

/** The built app: every address without a file extension is one of its pages. */
function serveApp(server: FastifyInstance, app: string) {
  server.get('/*', (request, reply) => {
    const path = (request.params as Record<string, string>)['*'];
    const hashed = !path.startsWith('assets/') && /-[\w-]{8}\.\w+$/.test(path);
    reply.header('cache-control', hashed ? 'public, max-age=31536000, immutable' : 'no-cache');
    return reply.sendFile(extname(path) ? path : 'index.html', app, { cacheControl: false });
  });
}
