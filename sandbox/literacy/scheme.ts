/*
 * Plays the newer literacy endpoints for learners, volunteers and their attendance marks. Short
 * plans are widened into full sample rows when the room's data is made, and the handlers then read
 * and save those arrays. Learners may be tied to a school by SchoolId or only by Udise, so both
 * lists go through ofSchool, which understands either. Marks point at people by ids that are
 * counted from the order of the plans.
 */
import type {
  LiteracyLearnerRow,
  LiteracyVolunteerRecord,
  NilpAttendanceRecord,
} from '../../src/app/core/api/literacy.ts';
import { schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room, save, type Row } from '../department/room.ts';

/**
 * The first four parts are fixed by position, and more replaces whatever the builders fill in by
 * default.
 */
type Plan = [
  name: string,
  tamil: string,
  gender: string | number,
  born: string,
  more?: Partial<LiteracyLearnerRow & LiteracyVolunteerRecord>,
];

/**
 * The position sets the ids: the first plan becomes IndexId 301 and UniqueId 880301. The marks
 * name 880301, 880302 and 880305, so a plan added before Kannammal moves them to other people.
 * Append new ones at the end. The two women named Lakshmi differ in their dates of birth.
 */
const learnerPlans: Plan[] = [
  ['Murugan', 'முருகன்', '1', '1961-04-12', { Batch: 1 }],
  ['Lakshmi', 'லட்சுமி', '2', '1968-11-30', { Batch: 1, MotherTongue: '4', OtherState: '2' }],
  ['Lakshmi', 'லட்சுமி', 2, '1974-02-01', { Batch: '1', WhetherLearner: '2', LastStudiedClass: '3' }],
  ['Arulmozhi', 'அருள்மொழி', '3', '1980-07-19', { Batch: 1 }],
  ['Kannammal', 'கண்ணம்மாள்', '2', '1955-01-05', { Batch: 2 }],
  [
    'Muthulakshmi Balasubramaniyan Chidambaranathan',
    'முத்துலட்சுமி பாலசுப்பிரமணியன் சிதம்பரநாதன்',
    '2',
    '1971-09-23',
    { Batch: 2 },
  ],
  ['Ayyavu', 'அய்யாவு', '1', '1949-12-31', { Batch: 2, SpecialStudied: null }],
  ['Pappathi', 'பாப்பாத்தி', '2', '1977-05-08', { Batch: null }],
];

/**
 * Counted from 501, so the one volunteer mark, for 501, belongs to Anitha.
 */
const volunteerPlans: Plan[] = [
  ['Anitha', 'அனிதா', '2', '2001-03-07', { Qualification: '7' }],
  ['Kathiravan', 'கதிரவன்', 1, '1998-08-15', { VlntrType: '2' }],
  ['Xavier', 'சேவியர்', '1', '1990-10-02', { Email: null }],
];

/** Numbers that the forms accept and nobody has. */
const phone = (index: number) => String(6000000101 + index);

/**
 * Age is 2026 less the year of birth, without the month: 1961-04-12 gives 65. As more comes last,
 * a null in a plan stays null, like SpecialStudied for Ayyavu.
 */
const learner = ([LearnerName, LearnerNameTamil, Gender, Dob, more]: Plan, index: number): LiteracyLearnerRow => ({
  IndexId: 301 + index,
  UniqueId: 880301 + index,
  SchoolId: 4101,
  Udise: '90010200301',
  LearnerName,
  LearnerNameTamil,
  Gender,
  Dob: `${Dob}T00:00:00`,
  Age: 2026 - Number(Dob.slice(0, 4)),
  MarritalSts: '1',
  GuardianType: '3',
  GuardianName: 'Selvam',
  GuardianNameTamil: 'செல்வம்',
  LearnerAddress: `${index + 3}, North Street, Poonthottam`,
  CurrentDistrict: 1,
  Pincode: 600301,
  ContactNumber: phone(index),
  OtherState: '1',
  MotherTongue: '1',
  Occupation: '4',
  Differentlyabled: '2',
  SocialCategory: '3',
  EnrollmentDate: '2025-07-14',
  WhetherLearner: '1',
  LastStudiedClass: '',
  SpecialStudied: 'Weaves baskets',
  ...more,
});

/**
 * Phone numbers start 50 places after those of the learners, at 6000000151, so the two don't meet
 * below 51 learners. Dob stays a bare date here, while a learner's has a time added.
 */
const volunteer = ([VlntrName, VlntrNameTamil, Gender, Dob, more]: Plan, index: number): LiteracyVolunteerRecord => ({
  IndexId: 501 + index,
  SchoolId: 4101,
  VlntrName,
  VlntrNameTamil,
  Gender,
  Dob,
  MotherTongue: '1',
  MblNumber: phone(50 + index),
  Email: `${VlntrName.toLowerCase()}@example.com`,
  Doj: '2025-06-10',
  Qualification: '3',
  VlntrType: '4',
  ...more,
});

/**
 * Takes the person's id as a number and stores it as text. In the samples, type 2 goes with a
 * learner's UniqueId and type 1 with a volunteer's IndexId.
 */
const mark = (
  id: number,
  user_type: number,
  user_id: number,
  att_date: string,
  att_status: string,
): NilpAttendanceRecord => ({
  id,
  school_id: 4101,
  user_type,
  user_id: String(user_id),
  att_date,
  att_status,
});

/** Adults who learn to read and write at a school, and who teaches them. The second school has none yet. */
export const literacyScheme = room({
  data: (of) => ({
    schools: of(schools),
    learners: learnerPlans.map(learner),
    volunteers: volunteerPlans.map(volunteer),
    marks: [
      mark(1, 2, 880301, day(-1), '2'),
      mark(2, 2, 880302, day(-1), '1'),
      mark(3, 2, 880305, day(), '2'),
      mark(4, 1, 501, day(-1), '2'),
    ],
  }),
  open({ ulor }, data) {
    /** The older form names the school by its code alone. */
    const ofSchool = (rows: Row[], id: string) => {
      const udise = data.schools.find((school) => String(school.id) === id)?.udise;
      // A row with a SchoolId is judged by that alone. Without one, its Udise must equal the code
      // of the school that asked, which is how a learner saved with SchoolId null is found again.
      const found = rows.filter(({ SchoolId, Udise }) => (SchoolId ? String(SchoolId) === id : Udise === udise));
      return found.length ? ok(found) : refuse('No Data Found');
    };
    const taken = { message: 'Data Saved Successfully' };

    ulor.get('/LrningDetGet', ({ query }) => ofSchool(data.learners, query['SchlId']));
    ulor.get('/VlntrDetGet', ({ query }) => ofSchool(data.volunteers, query['SchlId']));
    ulor.post('/LrningDetCUD', ({ body: { records } }) => {
      // Checked before anything is stored, since a learner without a SchoolId can be listed only
      // through a code that belongs to a school.
      if (!data.schools.some(({ udise }) => udise === records.Udise)) return refuse('The school is not known');
      // The null comes before the spread, so a SchoolId in the request replaces it.
      const saved = save(data.learners, { SchoolId: null, ...records });
      // Fills the gap on the row that save hands back, and only if there is no UniqueId yet.
      // IndexId 309 gives 880309, in line with 301 and 880301 in the samples.
      saved.UniqueId ??= 880000 + Number(saved.IndexId);
      // Only a missing or null batch becomes 3; one that was sent stays.
      saved.Batch ??= 3;
      return ok([], taken);
    });
    ulor.post('/VlntrDetCUD', ({ body: { records } }) => {
      save(data.volunteers, records);
      return ok([], taken);
    });

    // The query values are text, so the numbers in the marks are converted first. No marks means
    // an empty list, not the refusal that ofSchool gives.
    ulor.get('/nilpattdentGet', ({ query: { schlId, userTyp } }) =>
      ok(data.marks.filter((row) => String(row.school_id) === schlId && String(row.user_type) === userTyp)),
    );
    ulor.post('/nilpattdent', ({ body: { records } }) => {
      // The key is named because marks have an id and no IndexId.
      for (const record of records) save(data.marks, record, 'id');
      return ok([], { message: 'Attendance Saved Successfully' });
    });
  },
});
