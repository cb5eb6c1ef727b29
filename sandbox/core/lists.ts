/*
 * Fills the shared file maps and the object storage with lists and PDF documents when the room is
 * opened. `masterLists` derives its lists from the schools, while `courseContents` makes the
 * course rows whose `Content` names become the storage keys.
 */
import type { TrainingListRow } from '../../src/app/core/api/training.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import type { Files } from '../department/cdn.ts';
import { pdf } from '../department/pdf.ts';
import { room } from '../department/room.ts';
import { districts } from './places.ts';
import { schools, type School } from './school.ts';

/**
 * Called once on opening, so a school's name or code changed afterwards doesn't reach
 * `govt_aided`.
 */
const masterLists = (schools: School[]): Files => ({
  'attendanceapp_version_info.json': { version: settings.appVersion },
  'govt_aided_and_partial_aided.json': {
    govt_aided: schools.map(({ id, name, udise }) => ({ school_id: id, school_name: name, udise_code: udise })),
  },
  'cognates_language_wise.json': {
    language: ['Tamil', 'English', 'Hindi', 'Telugu', 'Malayalam', 'Kannada', 'Urdu', 'Others'].map(
      (language_name, index) => ({
        id: index + 1,
        language_name,
      }),
    ),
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
});

const resourceFiles: Files = {
  'FA(b)_Term_II_2024_25_Schedule_Class_1_to_5.pdf': pdf('Formative Assessment (B), Term 2: Schedule', [
    'Classes 1 to 3:  Tamil on Monday, English on Wednesday, Mathematics on Friday',
    'Classes 4 and 5:  Tamil on Tuesday, English on Thursday, Mathematics on Saturday',
    'Each assessment is open for one week.',
  ]),
};

/** The spoken-English course: one document for each period of teaching. */
export const courseContents = (grade: string) =>
  [1, 2].flatMap((term) =>
    [1, 2, 3].flatMap((Unit) =>
      [1, 2, 3].map((Period): TrainingListRow => ({
        term,
        Unit,
        Period,
        Grade: Number(grade),
        Content: `spoken_english_${grade}_${term}_${Unit}_${Period}.pdf`,
      })),
    ),
  );

/** The lists and documents that the app reads from the CDNs and the object storage. */
export const lists = room({
  data: (of) => of(schools),
  open({ files, storage }, schools) {
    // Adds to the existing map in place, so that others holding it see the new files. Entries of
    // other names stay, and one of the same name is replaced.
    Object.assign(files.data, masterLists(schools));
    Object.assign(files.resource, resourceFiles);
    // Six grades with 2 terms, 3 units and 3 periods each make 108 documents. Grade, term, unit
    // and period are all part of the name, as in "spoken_english_4_1_2_3.pdf", so no document
    // overwrites another.
    for (const { term, Unit, Period, Grade, Content } of ['4', '5', '6', '7', '8', '9'].flatMap(courseContents)) {
      storage.set(Content, {
        bucket: settings.contentBucket,
        type: 'application/pdf',
        content: pdf(`Spoken English, class ${Grade}`, [`Term ${term}, unit ${Unit}, period ${Period}`]),
      });
    }
  },
});
