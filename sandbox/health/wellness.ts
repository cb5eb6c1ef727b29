/*
 * Keeps health and wellness sessions in memory and serves what goes with them. On opening, the
 * room stores a generated PDF for each book and the same slides for each module under
 * `health_docs/`, then registers a route that reads a teacher's sessions and one that saves them.
 * It also adds a GraphQL query for pupils' attendance, which takes its marks from the attendance
 * room and works out each pupil's gender from the school lists.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { SavedWellnessSession, WellnessSessionSave } from '../../src/app/core/api/health.ts';
import type { Code, Save } from '../../src/app/core/http/envelope.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { marks } from '../attendance/marks.ts';
import { schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { ok, refuse, room, save } from '../department/room.ts';

/**
 * Each name serves twice: as the file name, and with spaces for underscores as the text handed to
 * `pdf`.
 */
const books = [
  'RBSK_English_Book_Module',
  'RBSK_Tamil_Book_Module',
  'Foot_measurement',
  'Teacher_Screening_Questions',
  'Resources_for_Teachers_regarding_Child_health_and_Wellbeing',
];
const modules = [
  'Module_1_Growing_up_healthy',
  'Module_2_Emotional_Wellbeing_and_Mental_Health',
  'Module_3_Interpersonal_relationships',
  'Module_4_Values_and_Citizenship',
  'Module_5_Gender_equality',
  'Module_6_Nutrition_Health_and_Sanitation',
  'Module_7_Substance_abuse',
  'Module_8_Promoting_Healthy_Lifestyle',
  'Module_9_Reproductive_Heath_and_HIV_prevention_SC',
  'Module_10_Injuries_and_Violence',
  'Module_11_Promotion_of_safe_use_of_Internet',
];
/**
 * Read once while the module loads, so a missing file stops the import and not a later request.
 * All modules share these bytes.
 */
const slides = readFileSync(join(import.meta.dirname, '../media/health-module.pptx'));

/** With its place in the list. */
type KeptSession = SavedWellnessSession & { indexId?: Code };

/** Saved sessions. The first one has a theme of an earlier year's list. */
const sampleSessions = (): KeptSession[] =>
  [
    { theme: 14, Section: 'A', duration: '0:30' },
    { theme: 6, Section: 'A', duration: '0:45' },
    { theme: '10', Section: 'B', duration: '1:30' },
  ].map((session, index) => ({
    indexId: index + 1,
    techId: 1002,
    conduct_date: day(index - 9),
    Class: '1',
    Total: 15,
    Boy: 8,
    Girl: 7,
    docUpload: 'health_docs/eye-chart.svg',
    ...session,
  }));

/** Health and wellness sessions, the attendance that they need, and what teachers read about health. */
export const wellness = room({
  // The sample gets ids 1 to 3 and the dates `day(-9)` to `day(-7)`. The fields of each session
  // are spread last, so they would win over the common ones.
  data: () => ({ sessions: sampleSessions() }),
  open({ ulor, graphql, storage, of }, data) {
    const add = (name: string, type: string, content: unknown) =>
      storage.set(`health_docs/${name}`, { bucket: settings.uploadsBucket, type, content });
    for (const name of books) add(`${name}.pdf`, 'application/pdf', pdf(name.replaceAll('_', ' ')));
    for (const name of modules) {
      add(`${name}.pptx`, 'application/vnd.openxmlformats-officedocument.presentationml.presentation', slides);
    }

    ulor.get('/HealthWellnessGet', ({ query }) => {
      // The query carries text while the sample sessions hold the number 1002, hence the
      // comparison as text.
      const own = data.sessions.filter(({ techId }) => String(techId) === query['techId']);
      return own.length ? ok(own) : refuse('No Data Found');
    });

    ulor.post('/HealthWellnessCUD', ({ body }) => {
      // The date arrives as `conDate` but is read back as `conduct_date`, so it is renamed before
      // saving.
      const { conDate, ...session } = (body as Save<WellnessSessionSave>).records;
      save(data.sessions, { ...session, conduct_date: conDate }, 'indexId');
      return ok([], { message: 'Health and Wellness Details Saved Successfully' });
    });

    // These two lists are the fields of `PupilMark`. The replacement below adds a type to each
    // word, so 'Type UniqueID' becomes 'Type: String UniqueID: String'; a new field only needs its
    // name here.
    const fields = 'ATT_EPK ATT_ESK ATT_EPK1 Type UniqueID FNAN CLASS EDate EUser LAT LOG PRST_ABST Reason SECTION';
    const more = 'UDISE_CODE MarkedTime Name Phone_Number Disability remarks teacher_type gender';
    graphql(
      'saveAttendanceDetails',
      `extend type Query {
         queryEATTENDANCENEW_v2Byattendancedetailsidx_v1(ATT_EPK1: String!, EDate: String!, first: Int!): PupilMarks
       }
       type PupilMarks { items: [PupilMark] }
       type PupilMark { ${`${fields} ${more}`.replaceAll(/\w+/g, '$&: String')} }`,
      {
        queryEATTENDANCENEW_v2Byattendancedetailsidx_v1({ ATT_EPK1, EDate, first }) {
          // Built anew for each query, keyed by `user_id` as text to match the ids cut out of the
          // marks.
          const genders = new Map(
            of(schools).flatMap(({ pupils }) =>
              pupils.map((pupil) => [String(pupil.user_id), pupil.gender === 'Male' ? '1' : '2']),
            ),
          );
          const items = [...of(marks).marks.values()]
            .filter((mark) => mark.ATT_EPK1 === ATT_EPK1 && mark.EDate === EDate)
            .filter((mark) => mark.ATT_ESK.startsWith('STU#'))
            .map((mark) => {
              // The pupil's id is the part after the last '#': 'STU#123' gives '123'. An id that
              // no school lists gets no gender.
              const UniqueID = mark.ATT_ESK.split('#').at(-1)!;
              return { ...mark, UniqueID, gender: genders.get(UniqueID) };
            });
          // The cut comes after both filters, so `first` counts matching pupils' marks and not all
          // marks.
          return { items: items.slice(0, first) };
        },
      },
    );
  },
});
