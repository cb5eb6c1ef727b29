/*
 * Answers the health screening requests from data in memory. The room starts with last week's
 * screenings for the first school and a table of sections by teacher; `open` then puts the
 * question file and the eye chart in place and registers the routes. Screenings live in one map
 * keyed by the pupil's id as text, which the save route writes and both reading routes look up, so
 * a saved screening shows in the next class summary and in the pupil's own answers.
 */
import type {
  AssignedPupil,
  AssignedSection,
  HealthScreening,
  ServerScreeningSummary,
  SavedHealthAnswer,
  ScreeningDetails,
} from '../../src/app/core/api/health.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { schools, type Pupil } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room } from '../department/room.ts';
import { eyeChart, questionMaster } from './questions.ts';

/** A pupil's screening. One that is sent again takes its place. */
interface Screening {
  details: Partial<ScreeningDetails> & Pick<ScreeningDetails, 'ScreeningDate'>;
  answers: SavedHealthAnswer[];
  /** How often it has arrived. */
  times: number;
}

/**
 * Object keys are text, so `Qid` is turned back into a number: `{ 1: '3' }` becomes `{ Qid: 1,
 * ResChar: '3' }`.
 */
const answersOf = (answers: Record<number, string>) =>
  Object.entries(answers).map(([Qid, ResChar]) => ({ Qid: Number(Qid), ResChar }));

/** Two pupils of every class were screened last week, one of them with a finding. */
function lastWeek(pupils: readonly Pupil[]) {
  const screenings = new Map<string, Screening>();
  for (const [index, { id }] of pupils.entries()) {
    // Positions 0, 1, 17, 18, 34, 35 and so on pass. The first of each pair has remainder 0 and
    // gets the finding.
    if (index % 17 > 1) continue;
    const found = index % 17 === 0;
    const [ScreeningDate, StuId] = [day(-7), String(id)];
    screenings.set(StuId, {
      details: { ScreeningDate, StuId, pmoa: found ? '1' : 0, rbsk: found ? 1 : 0, mentalHealth: 0, cwsn: 0 },
      answers: answersOf(found ? { 1: '3', 4: '1', 13: '2', 14: '131.5', 15: '28', 16: '16.19', 71: '1' } : { 1: '1' }),
      times: 1,
    });
  }
  return screenings;
}

/** Screenings by pupil, and the sections that teachers screen besides their own. */
export const screening = room({
  data: (of) => ({
    screenings: lastWeek(of(schools)[0].pupils),
    assigned: { '1002': ['9-A', '6-B', '6-A'], '1001': ['5-B', '10-A'] } as Record<string, string[]>,
  }),
  open({ ulor, files, storage, of }, data) {
    const pupils = () => of(schools).flatMap((school) => school.pupils);

    files.data['health24_quest_master_json.json'] = questionMaster;
    storage.set('health_docs/eye-chart.svg', {
      bucket: settings.uploadsBucket,
      type: 'image/svg+xml',
      content: eyeChart,
    });

    // One address answers two questions: without `Cls` it lists the teacher's sections, with `Cls`
    // and `Sec` the pupils of one of them.
    ulor.get('/AssignTechScreen', ({ query, user }) => {
      const sections = data.assigned[query['TechId']];
      if (!sections) return refuse('No Data Found');
      if (!query['Cls']) {
        return ok(
          sections.map((pair): AssignedSection => {
            // '10-A' gives ClassId 10 and Section 'A'.
            const [ClassId, Section] = pair.split('-');
            return { ClassId: Number(ClassId), Section };
          }),
        );
      }
      // The pair must stand in the teacher's list exactly as written, so '9' and 'A' pass for
      // teacher 1002 while '9' and 'B' are refused.
      if (!sections.includes(`${query['Cls']}-${query['Sec']}`)) return refuse('No Data Found');
      const school = of(schools).find(({ id }) => id === user['school_key_id']);
      return ok(
        (school?.pupils ?? [])
          .filter((pupil) => pupil.class_studying_id === Number(query['Cls']) && pupil.class_section === query['Sec'])
          .map((pupil): AssignedPupil => ({
            StudName: pupil.name,
            Gender: pupil.gender,
            MobileNumber: pupil.phone_number,
            UniqueId: pupil.user_id,
            unique_id_no: pupil.user_id,
            StudId: pupil.id,
          })),
      );
    });

    ulor.get('/HealthScrngStdntGet', ({ query }) => {
      const screened = pupils().filter(
        (pupil) =>
          pupil.class_studying_id === Number(query['Class']) &&
          pupil.class_section === query['Section'] &&
          data.screenings.has(String(pupil.id)),
      );
      if (!screened.length) return refuse('No Data Found');
      return ok(
        screened.map((pupil): ServerScreeningSummary => {
          // The filter above kept only pupils with an entry under this same key, so the lookup
          // finds one.
          const { details } = data.screenings.get(String(pupil.id))!;
          const { pmoa, rbsk, mentalHealth, dentalSpeciallist, cwsn } = details;
          return {
            StdntId: pupil.id,
            ScrngDate: details.ScreeningDate,
            SchoolId: query['SchlId'],
            StudentClass: pupil.class_studying_id,
            ...{ pmoa, rbsk, mentalHealth, dentalSpeciallist, cwsn },
          };
        }),
      );
    });

    // Of some pupils who aren't screened there is an empty record.
    ulor.get('/GetStudHealthScrn', ({ query }) => {
      const saved = data.screenings.get(query['StudId']);
      if (saved) return ok({ QusetDetails: saved.answers });
      // Without a screening the id decides: 1001 is odd and refused, 1002 is even and gets one
      // record of nulls. Callers have to cope with both.
      if (Number(query['StudId']) % 2) return refuse('No Data Found');
      return ok({ QusetDetails: [{ Qid: null, ResChar: null, stdType: true }] });
    });

    ulor.post('/HealthScrnSave', ({ body }: { body: HealthScreening }) => {
      const [details] = body.StudDetails;
      // The id becomes text because the map's keys are text; a number as key would miss the
      // earlier entry.
      const pupil = String(details.StuId);
      // Read before the entry is replaced: a pupil from last week's list goes from 1 to 2, one
      // without an entry starts at 1.
      const times = (data.screenings.get(pupil)?.times ?? 0) + 1;
      // Only these two fields are kept, in the shape that `answersOf` gives the first screenings.
      // The new list replaces the old one whole, with no merging by question.
      const answers = body.HealthDetails.map(({ Qid, ResChar }) => ({ Qid, ResChar }));
      data.screenings.set(pupil, { details, answers, times });
      return ok([], { message: 'Health Details Saved Successfully' });
    });
  },
});
