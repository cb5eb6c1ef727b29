/*
 * Plays the endpoints for children who are out of school and for the surveys about them. The
 * sample children are made from the list of kinds, once for each of two school years in each
 * government school, and the first surveys are derived from the same list by position. The
 * handlers share both arrays. Saving a survey also sets the Status of the child, so the list and
 * the survey agree on who has been asked.
 */
import type { OoscStudentRow, OoscSurveyRecord } from '../../src/app/core/api/oosc.ts';
import type { Save } from '../../src/app/core/http/envelope.ts';
import { boys, girls, initials } from '../core/names.ts';
import { blocks, districts } from '../core/places.ts';
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { surveyPlaces, type SurveySchool } from './places.ts';

/** What older versions of the app didn't ask is missing. */
type KeptSurvey = Partial<OoscSurveyRecord>;

/** How far the surveys of the children are: each sample school has one child of every kind. */
const kinds: (Partial<OoscStudentRow> & { survey?: KeptSurvey })[] = [
  {},
  { Status: 1, survey: { ReasonId: 10, SubReasonId: 81 } },
  { Status: '1', survey: { ReasonId: '9', SubReasonId: 91 } },
  { Status: 1, survey: { ReasonId: 3, SubReasonId: 30 } },
  { Status: '', cwsn_student: 1, differently_abled: 6, diff_abled_reason: 'Hearing Impairment' },
  { gender: 3, class_studying_id: 11 },
  { phone_number: null, Address: '', father_name: null, class_studying_id: 13 },
  { student_name: 'Venkata Subramania Thirunavukkarasu Palaniappan M', class_studying_id: 12 },
];

/**
 * Starts again from the front when the index runs past the end: index 10 in a list of 8 gives item
 * 2. The list mustn't be empty.
 */
const pick = <T>(list: T[], index: number) => list[index % list.length];

/** Children of a school whom the department has sent to its common pool. */
function childrenOf(school: SurveySchool, year: string): OoscStudentRow[] {
  // The school's block must be among blocks, and its district among districts; the exclamation
  // marks only tell the compiler so.
  const block = blocks.find(({ id }) => id === school.block_id)!;
  // The survey is split off here so that it doesn't end up in the child's row. The rest of the
  // kind is spread last and replaces the defaults below.
  return kinds.map(({ survey, ...kind }, index) => {
    // Keeps ids apart by school, year and kind: the first child of school 4101 is 410100 in
    // 2025-26 and 410150 in the other year. This holds while there are at most 50 kinds.
    const number = school.id * 100 + index + (year === '2025-26' ? 0 : 50);
    // Alternates 1 and 2, and the name is chosen by this value. A gender set by the kind comes
    // later and doesn't change the name: the sixth kind has gender 3 and a name from girls.
    const gender = (index % 2) + 1;
    const [name] = pick(gender === 1 ? boys : girls, number * 7);
    return {
      district_id: block.district_id,
      district_name: districts.find(({ id }) => id === block.district_id)!.name,
      block_id: block.id,
      block_name: block.name,
      school_id: school.id,
      school_name: school.name,
      udise_code: school.udise,
      school_type_id: school.school_type_id,
      school_type: 'Government',
      stud_id: number,
      student_name: `${name} ${pick(initials, number)[0]}`,
      father_name: pick(boys, number + 3)[0],
      mother_name: pick(girls, number + 5)[0],
      new_ulor_id: 3300000000 + number,
      old_ulor_no: 1100000 + number,
      phone_number: `5${String(100000000 + number)}`,
      class_studying_id: String((index % 8) + 1),
      gender,
      Address: `${number % 90}, Lake Side, ${block.name}`,
      cwsn_student: 2,
      differently_abled: 0,
      diff_abled_reason: '',
      lastUpdate: day(-40 - index),
      ac_year: year,
      Status: null,
      acad_yr: year,
      ...kind,
    };
  });
}

/**
 * Relies on the order of childrenOf: each school and year gives one full run of kinds, so the
 * remainder of the index finds the child's kind again. Filtering or sorting the children before
 * this call would give surveys to the wrong ones. Kinds without a survey add nothing.
 */
const surveysOf = (children: OoscStudentRow[]): KeptSurvey[] =>
  children.flatMap((child, index) => {
    const { survey } = kinds[index % kinds.length];
    const ids = { Id: newId(), SchoolId: child.school_id, StudentId: child.stud_id };
    return survey ? [{ ...ids, ...survey, TypeId: '', SurveyCls: child.class_studying_id }] : [];
  });

/** Only government schools have children in the pool. */
const sampleChildren = (schools: SurveySchool[]) =>
  schools
    .filter(({ school_type_id }) => school_type_id === 1)
    .flatMap((school) => [...childrenOf(school, '2025-26'), ...childrenOf(school, '2024-25')]);

/** Children who are out of school, and the surveys that say why. */
export const children = room({
  data(of) {
    // Both results must come from this one list, as the surveys take their school and pupil ids
    // from it.
    const listed = sampleChildren(of(surveyPlaces));
    return { listed, surveys: surveysOf(listed) };
  },
  open({ ulor }, data) {
    const same = (a: unknown, b: unknown) => String(a) === String(b);

    ulor.get('/OoscStudentsListnew', ({ query }) => {
      // The year arrives with double quotes around it, so the quotes are added to the child's year
      // before comparing.
      const rows = data.listed.filter(
        (child) => same(child.school_id, query['schl_id']) && `"${child.acad_yr}"` === query['acyr'],
      );
      // Of a child of whom little is known the answer lacks the year, too.
      const answered = rows.map((child) => (child.father_name ? child : { ...child, acad_yr: null }));
      // The year is blanked on a copy, for children without a father's name. The stored row keeps
      // it, or the filter above wouldn't find the child next time.
      return rows.length ? ok(answered) : refuse('No Data Found');
    });

    ulor.get('/OoscSurveyAdmStudGet', ({ query }) => {
      const rows = data.surveys.filter((survey) => same(survey.SchoolId, query['school_id']));
      // Only the pupil and the two reasons are listed; the full survey comes from
      // /OoscSurveyAdmGet.
      return rows.length
        ? ok(rows.map(({ StudentId, ReasonId, SubReasonId }) => ({ StudentId, ReasonId, SubReasonId })))
        : refuse('No Data Found');
    });

    // School and pupil together identify a survey. The result is the stored object, so the post
    // handler can change it directly.
    const surveyOf = (school: unknown, pupil: unknown) =>
      data.surveys.find((survey) => same(survey.SchoolId, school) && same(survey.StudentId, pupil));

    ulor.get('/OoscSurveyAdmGet', ({ query }) => {
      const survey = surveyOf(query['school_id'], query['student_id']);
      return survey ? ok([survey]) : refuse('No Data Found');
    });

    ulor.post('/OoscSurveyAdmCUD', ({ body }) => {
      const { records: record }: Save<OoscSurveyRecord> = body;
      if (!record.ReasonId) return refuse('The reason is missing');
      const known = surveyOf(record.SchoolId, record.StudentId);
      // If a survey is on record, the request must carry its Id. A form opened before somebody
      // else saved is thus turned away and doesn't overwrite the newer answers.
      if (!same(known?.Id ?? '', record.Id)) return refuse('This survey has been saved before');
      if (known) Object.assign(known, record);
      else data.surveys.push({ ...record, Id: newId() });
      // Marks the child as surveyed in the list. The ids are compared as text, and a pupil who
      // isn't listed changes nothing here.
      for (const child of data.listed) if (same(child.stud_id, record.StudentId)) child.Status = 1;
      return ok([], { message: known ? 'Updated Successfully' : 'Inserted Successfully' });
    });
  },
});
