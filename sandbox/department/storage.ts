import { randomUUID } from 'node:crypto';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import type { Department } from './room.ts';

/** A stored object: what was put there, and the bucket that it lies in. */
export interface StoredFile {
  bucket: string;
  type: string;
  content: unknown;
}

/** Objects by key. */
export type ObjectStorage = Map<string, StoredFile>;

/** The upload service: one-time addresses to put files to, and addresses to read them from. */
export function serveStorage({ server, open, storage }: Department) {
  const putAddress = '/sandbox/storage/put/';
  const promised = new Map<string, { key: string; bucket: string }>();
  /** "bucket/folder" names a folder of the bucket; keys are unique, so folders don't matter here. */
  const bucketOf = (bcktId = '') =>
    [settings.uploadsBucket, settings.contentBucket].find((bucket) => bucket === bcktId.split('/')[0]);

  open.get(settings.presignUrl, ({ query, origin }) => {
    const bucket = bucketOf(query['bcktId']);
    if (!bucket) return {};
    const id = randomUUID();
    const key = `${query['filename'].replace(/[^\w-]+/g, '_')}_${id.slice(0, 8)}.${query['ext']}`;
    promised.set(id, { key, bucket });
    return { url: `${origin}${putAddress}${id}`, key };
  });

  server.put(`${putAddress}:id`, (request, reply) => {
    const { id } = request.params as { id: string };
    const place = promised.get(id);
    if (!place) return reply.code(403).send({ message: 'This address has been used or was never given' });
    promised.delete(id);
    const type = request.headers['content-type'] ?? 'application/octet-stream';
    storage.set(place.key, { bucket: place.bucket, type, content: request.body });
    return reply.send('');
  });

  for (const address of [settings.readUrl, settings.readingFileApi]) {
    open.get(address, ({ query, origin }) => {
      const file = storage.get(query['filename']);
      if (!file || file.bucket !== bucketOf(query['bcktId'])) return {};
      return { url: `${origin}${settings.uploadsPublicUrl}${encodeURIComponent(query['filename'])}` };
    });
  }

  server.get(`${settings.uploadsPublicUrl}*`, (request, reply) => {
    const file = storage.get((request.params as Record<string, string>)['*']);
    return file ? reply.type(file.type).send(file.content) : reply.callNotFound();
  });
}
