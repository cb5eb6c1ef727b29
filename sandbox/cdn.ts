/*
 * Makes the named files of the data and resource CDNs and serves these two and the assessment CDN
 * over HTTP. `dataFiles` and `resourceFiles` return plain maps from name to content; `cdns`
 * registers one wildcard route for each CDN, which looks into the matching map of the store. Names
 * that the map doesn't hold are looked for in a media folder.
 */
import { join } from 'node:path';
import settings from '../src/assets/settings.json' with { type: 'json' };
import { learningOutcomes } from './assessment-reports.ts';
import { day } from './dates.ts';
import type { Department } from './department.ts';
import { districts } from './places.ts';
import { pdf } from './pdf.ts';
import { rosterFiles, type School } from './school.ts';

/** A file's content by its name: JSON, bytes, or a function that makes it when it is asked for. */
export type Files = Record<string, unknown>;

/**
 * Resolved from this module's own folder, so it doesn't depend on where the process was started.
 */
const media = join(import.meta.dirname, 'media');

/**
 * The roster files of all schools are merged first. If two schools had a file of the same name the
 * later one would win, and the names written out below win over both.
 */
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
  'qv_lo_domain_master_data_staging.json': learningOutcomes,
  'lumaro_drasskol_test.json': { message: 'Reading week: every child reads one book of their own choice by Friday.' },
});

const books = [
  ['The Clever Crow', 1],
  ['காட்டு யானை', 1],
  ['Seven Little Goats', 1],
  ['மழைத்துளி', 1],
  ['The Lighthouse at Uppalam', 2],
  ['விண்மீன்கள்', 2],
  ['Rivers of the South', 2],
  ['Stories of Great Scientists', 3],
  ['சங்கப் பாடல்கள்', 3],
  ['A Short History of Numbers', 4],
] as const;

/**
 * Each school gets the same ten books with the ids 1 to 10; just `SchlId` differs.
 */
const libraryList = ({ id }: School) => ({
  DateTime: `${day()} 06:00:00`,
  Library_list: books.map(([BookName, BookGrade], index) => ({
    BookId: index + 1,
    BookName,
    BookGrade,
    NumBooks: 5,
    BookCopies: 5,
    AvailBookCopies: 5,
    ShelfId: null,
    SchlId: id,
  })),
});

/**
 * Names may contain slashes, as the library lists do, because the route's wildcard takes in the
 * whole rest of the path.
 */
export const resourceFiles = (schools: School[]): Files => ({
  'FA(b)_Term_II_2024_25_Schedule_Class_1_to_5.pdf': pdf('Formative Assessment (B), Term 2: Schedule', [
    'Classes 1 to 3:  Tamil on Monday, English on Wednesday, Mathematics on Friday',
    'Classes 4 and 5:  Tamil on Tuesday, English on Thursday, Mathematics on Saturday',
    'Each assessment is open for one week.',
  ]),
  ...Object.fromEntries(
    schools.map((school) => [`lib_list/library_list_schoolwise_${school.id}_json.json`, libraryList(school)]),
  ),
});

/** Serves the files of a CDN by name, and pictures and sounds from a folder. */
function cdn({ server }: Department, base: string, files: () => Files, folder: string) {
  server.get(`${base}*`, async (request, reply) => {
    const name = (request.params as Record<string, string>)['*'];
    // `hasOwn` keeps names that every object inherits, such as "constructor", from counting as
    // files. The map goes before the folder, and the one-day cache time is set for folder files
    // alone.
    if (!Object.hasOwn(files(), name)) return reply.sendFile(name, folder, { maxAge: '1d' });
    const file = files()[name];
    // The content is handed over as it is, so the type has to be told from the name.
    if (name.endsWith('.pdf')) reply.type('application/pdf');
    // A function is called anew for each request, so its answer follows the current state.
    return reply.send(typeof file === 'function' ? file() : file);
  });
}

/**
 * The maps are passed as functions so that each request reads the store afresh; a map put in place
 * of the old one is served without registering the routes again.
 */
export function cdns(department: Department) {
  const { store } = department;
  cdn(department, settings.dataCdnUrl, () => store.dataCdn, media);
  cdn(department, settings.resourceCdnUrl, () => store.resourceCdn, media);
  cdn(department, settings.ImgUrl, () => store.assessmentCdn, join(media, 'questions'));
}
