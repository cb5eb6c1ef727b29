import { randomUUID } from 'node:crypto';
import settings from '../src/assets/settings.json' with { type: 'json' };
import type { Department } from './department.ts';
import { pdf } from './pdf.ts';

/** A stored object: what was put there, and the bucket that it lies in. */
interface StoredFile {
  bucket: string;
  type: string;
  content: unknown;
}

/** The spoken-English course: one document for each period of teaching. */
export const courseContents = (grade: string) =>
  [1, 2].flatMap((term) =>
    [1, 2, 3].flatMap((Unit) =>
      [1, 2, 3].map((Period) => ({
        term,
        Unit,
        Period,
        Grade: Number(grade),
        Content: `spoken_english_${grade}_${term}_${Unit}_${Period}.pdf`,
      })),
    ),
  );

/** Object storage by key, as it stands before anybody has uploaded anything. */
export const storedFiles = () =>
  new Map<string, StoredFile>(
    ['4', '5', '6', '7', '8', '9'].flatMap(courseContents).map(({ term, Unit, Period, Grade, Content }) => [
      Content,
      {
        bucket: settings.contentBucket,
        type: 'application/pdf',
        content: pdf(`Spoken English, class ${Grade}`, [`Term ${term}, unit ${Unit}, period ${Period}`]),
      },
    ]),
  );

/** The upload service: one-time addresses to put files to, and addresses to read them from. */
export function files({ server, open, store }: Department) {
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
    store.files.set(place.key, { bucket: place.bucket, type, content: request.body });
    return reply.send('');
  });

  for (const address of [settings.readUrl, settings.readingFileApi]) {
    open.get(address, ({ query, origin }) => {
      const file = store.files.get(query['filename']);
      if (!file || file.bucket !== bucketOf(query['bcktId'])) return {};
      return { url: `${origin}${settings.uploadsPublicUrl}${encodeURIComponent(query['filename'])}` };
    });
  }

  server.get(`${settings.uploadsPublicUrl}:key`, (request, reply) => {
    const file = store.files.get((request.params as { key: string }).key);
    return file ? reply.type(file.type).send(file.content) : reply.callNotFound();
  });
}
