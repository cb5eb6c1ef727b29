import { join } from 'node:path';
import settings from '../src/assets/settings.json' with { type: 'json' };
import type { Department } from './department.ts';
import { districts } from './places.ts';
import { rosterFiles, type School } from './school.ts';

/** A file's content by its name: JSON, bytes, or a function that makes it when it is asked for. */
export type Files = Record<string, unknown>;

const media = join(import.meta.dirname, 'media');

export const dataFiles = (schools: School[]): Files => ({
  ...Object.assign({}, ...schools.map(rosterFiles)),
  'attendanceapp_version_info.json': { version: settings.appVersion },
  'govt_aided_and_partial_aided.json': {
    govt_aided: schools.map(({ id, name, udise }) => ({ school_id: id, school_name: name, udise_code: udise })),
  },
  'cognates_language_wise.json': {
    language: ['Tamil', 'English', 'Telugu', 'Malayalam', 'Kannada', 'Urdu', 'Hindi'].map((language_name, index) => ({
      id: index + 1,
      language_name,
    })),
  },
  'statewise.json': {
    state: ['Kaveri Nadu', 'Pennai Nadu', 'Vaigai Nadu'].map((state_name, index) => ({
      state_code: index + 1,
      state_name,
    })),
  },
  'base_app_dist_master.json': {
    base_app: districts.map(({ id, name }) => ({ district_id: id, district_name: name })),
  },
  'schoolapp_movie.json': {
    schoolapp_movie: [
      {
        id: 1,
        menu_img: `${settings.dataCdnUrl}film-poster.png`,
        popup_img: `${settings.dataCdnUrl}film-poster.png`,
        site_link: settings.courseVideoUrls[0],
      },
    ],
  },
  'lumaro_drasskol_test.json': { message: 'Reading week: every child reads one book of their own choice by Friday.' },
});

/** Serves the files of a CDN by name, and pictures and sounds from a folder. */
function cdn({ server }: Department, base: string, files: () => Files, folder: string) {
  server.get(`${base}*`, async (request, reply) => {
    const name = (request.params as Record<string, string>)['*'];
    if (!Object.hasOwn(files(), name)) return reply.sendFile(name, folder);
    const file = files()[name];
    if (name.endsWith('.pdf')) reply.type('application/pdf');
    return reply.send(typeof file === 'function' ? file() : file);
  });
}

export function cdns(department: Department) {
  const { store } = department;
  cdn(department, settings.dataCdnUrl, () => store.dataCdn, media);
}
