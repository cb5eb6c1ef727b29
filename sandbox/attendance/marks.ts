/*
 * Holds the day's attendance marks and section summaries in two maps and offers them through three
 * GraphQL endpoints. The first map starts with sample marks of the first school, the second starts
 * empty. One endpoint adds marks, another adds summaries, and the third lists marks by group and
 * date. Adding and listing work on the same map, so a new mark can be queried at once.
 */
import type { AttendanceMark, AttendanceSummary } from '../../src/app/core/api/attendance.ts';
import { pupilsOf, schools, type School } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { room } from '../department/room.ts';

/**
 * Used for the input as well as the output type, so that whatever is written can be read back.
 * `Degrees` is no built-in scalar, so each schema that takes in these fields has to declare it.
 */
const markFields = `
  ATT_EPK: String, ATT_ESK: String, CLASS: String, EDate: String, EUser: String, LAT: Degrees, LOG: Degrees,
  PRST_ABST: String, SECTION: String, UDISE_CODE: String, ATT_EPK1: String`;

const summaryFields = `
  EATT_MON_EPK: String, EATT_MON_ESK: String, Class: String, EDate: String, EUser: String, ETotal: Int,
  Section: String, Status: String, EStuTotalPresent: Int, EStupresentBoys: Int, EStupresentGirls: Int,
  EStuTotalAbsent: Int, EStuabsentBoys: Int, EstuabsentGirls: Int, EStuTotalNA: Int, EStuNAPresent: Int,
  EStuNAAbsent: Int`;

interface Marked {
  family: string;
  /** A class id, or the short name of a group. */
  group: string | number;
  person: string | number;
  /**
   * A code, with further parts after "#" for some families, such as "1#0#0" for staff.
   */
  value: string;
  section?: string;
}

/**
 * Without a section, as for staff, `CLASS` and `SECTION` stay empty and the group is found in
 * `ATT_EPK1` alone. For school 12 and class 3 that is "SCH#12#3", the value that the query on
 * `endpoint9` compares.
 */
const mark = ({ id, udise }: School, { family, group, person, value, section = '' }: Marked): AttendanceMark => ({
  ATT_EPK: `SCH#${id}`,
  ATT_ESK: `${family}#${day()}#1#${person}`,
  CLASS: section ? String(group) : '',
  EDate: day(),
  EUser: udise,
  LAT: null,
  LOG: null,
  PRST_ABST: value,
  SECTION: section,
  UDISE_CODE: udise,
  ATT_EPK1: `SCH#${id}#${group}`,
});

/** What other apps have marked today: some classes, the staff and the local body's workers. */
function sampleMarks(school: School): AttendanceMark[] {
  // Gives '2' to the places 4, 10, 16 and so on, counted from 0, and '1' to the rest.
  const codeOf = (index: number) => (index % 6 === 4 ? '2' : '1');
  // The filter runs before the places are counted, so `codeOf` goes by the place within the
  // filtered list. Some pupils of class 3 A are marked under both RTE and STU; their keys differ
  // because `ATT_ESK` starts with the family.
  const ofPupils = (family: string, group: number, section: string, rteOnly: boolean, more = '') =>
    pupilsOf(school, group, section)
      .filter((pupil) => pupil.rte || !rteOnly)
      .map(({ user_id }, i) => ({ family, group, section, person: user_id, value: codeOf(i) + more }));
  const ofStaff = (group: string, category: number) =>
    school.staff
      .filter((member) => member.category_id === category)
      .map(({ teacher_id }, i) => ({ family: group, group, person: teacher_id, value: `${codeOf(i)}#0#0` }));
  // The two LOB marks get the values "1#8" and "2#7", and an `ATT_ESK` of their own that holds the
  // kind in place of the person.
  return [
    ...ofPupils('RTE', 3, 'A', true),
    ...ofPupils('STU', 3, 'A', false),
    ...ofPupils('STU', 6, 'A', false),
    ...ofPupils('SMC', 6, 'A', false, '#0'),
    ...ofStaff('TEA', 1),
    ...ofStaff('NONTEA', 2),
  ]
    .map((marked) => mark(school, marked))
    .concat(
      ['SAW', 'SWE'].map((kind, i) => ({
        ...mark(school, { family: 'LOB', group: 'LOB', person: i + 1, value: `${i + 1}#${8 - i}` }),
        ATT_ESK: `LOB#${kind}#${day()}#1`,
      })),
    );
}

/**
 * Both parts are needed: `ATT_EPK` is the same for all marks of a school, and `ATT_ESK` tells them
 * apart by family, day and person.
 */
const keyOf = (mark: AttendanceMark) => `${mark.ATT_EPK} ${mark.ATT_ESK}`;

/** The attendance store. It refuses a mark or summary that it has. */
export const marks = room({
  /** The day's marks of pupils and staff, and the day summaries of class sections, each by its key. */
  data: (of) => ({
    marks: new Map(sampleMarks(of(schools)[0]).map((mark) => [keyOf(mark), mark])),
    summaries: new Map<string, AttendanceSummary>(),
  }),
  open({ graphql }, { marks, summaries }) {
    graphql(
      'default',
      `extend type Mutation { createEATTENDANCE(input: CreateEATTENDANCEInput!): EATTENDANCE }
     scalar Degrees
     type EATTENDANCE { ${markFields} }
     input CreateEATTENDANCEInput { ${markFields} }`,
      {
        createEATTENDANCE({ input }) {
          // Has to come before `set`, which would silently replace the earlier mark.
          if (marks.has(keyOf(input))) throw new Error('Already marked');
          marks.set(keyOf(input), input);
          return input;
        },
      },
    );

    graphql(
      'endpoint2',
      `extend type Mutation { createEATTENDMON(input: CreateEATTENDMONInput!): EATTENDMON }
     type EATTENDMON { ${summaryFields} }
     input CreateEATTENDMONInput { ${summaryFields} }`,
      {
        createEATTENDMON({ input }) {
          // Built like `keyOf`, from the two key fields of the summary, so a second summary with
          // the same pair is refused.
          const key = `${input.EATT_MON_EPK} ${input.EATT_MON_ESK}`;
          if (summaries.has(key)) throw new Error('Already summed up');
          summaries.set(key, input);
          return input;
        },
      },
    );

    graphql(
      'endpoint9',
      `extend type Query {
       queryEATTENDANCESByattendancedetailsidx(ATT_EPK1: String!, EDate: String!, first: Int!): Marks
     }
     scalar Degrees
     type Marks { items: [EATTENDANCE] }
     type EATTENDANCE { ${markFields} }`,
      {
        // Items come in the order they were added, sample marks first. `first` cuts the list off,
        // and the answer has no field to tell that more exist.
        queryEATTENDANCESByattendancedetailsidx: ({ ATT_EPK1, EDate, first }) => ({
          items: [...marks.values()]
            .filter((mark) => mark.ATT_EPK1 === ATT_EPK1 && mark.EDate === EDate)
            .slice(0, first),
        }),
      },
    );
  },
});
