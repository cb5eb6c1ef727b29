import { join } from 'node:path';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import type { Department } from './room.ts';

/** A file's content by its name: JSON, bytes, or a function that makes it when it is asked for. */
export type Files = Record<string, unknown>;

/** The files of each CDN. Rooms add theirs: `Object.assign(files.data, { … })`. */
export const fileSources = () => ({ data: {} as Files, resource: {} as Files, assessment: {} as Files });

export type FileSources = ReturnType<typeof fileSources>;

const media = join(import.meta.dirname, '../media');

/** Serves the files of a CDN by name, and pictures and sounds from a folder. */
function cdn({ server }: Department, base: string, files: Files, folder: string) {
  server.get(`${base}*`, async (request, reply) => {
    const name = (request.params as Record<string, string>)['*'];
    if (!Object.hasOwn(files, name)) return reply.sendFile(name, folder, { maxAge: '1d' });
    const file = files[name];
    if (name.endsWith('.pdf')) reply.type('application/pdf');
    return reply.send(typeof file === 'function' ? file() : file);
  });
}

export function serveFiles(department: Department) {
  const { files } = department;
  cdn(department, settings.dataCdnUrl, files.data, media);
  cdn(department, settings.resourceCdnUrl, files.resource, media);
  cdn(department, settings.ImgUrl, files.assessment, join(media, 'questions'));
}
