import type {
  CentrePupil,
  FixedVisitListRow,
  FixedVisitQuestion,
  FixedVisitRecord,
} from '../../src/app/core/api/volunteer.ts';
import { pupilsOf, schools, type School } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room, type Row } from '../department/room.ts';
import { districtOf, volunteers } from './volunteers.ts';

const OFFICER = '9001';

const markFields = `
  ATT_PK: String!, ATT_SK: String!, CLASS: String, SECTION: String, PRST_ABST: CentreMark, UDISE_CODE: String,
  LAT: Float, LOG: Float, EDate: String, EUser: String`;

const summaryFields = 'EHVBM_PK: String!, EHVBM_SK: String!, EDate: String, EUser: String, ETotal: Int';

/** Some pupils have no phone number, and one no gender that the lists know. */
const centrePupils = (school: School, volunteer: number): CentrePupil[] =>
  pupilsOf(school, (volunteer % 5) + 1, 'A').map((pupil, index) => ({
    Gender: index === 3 ? 3 : pupil.gender === 'Male' ? '1' : 2,
    Name: index === 5 ? pupil.name.toLowerCase() : pupil.name,
    PhoneNo: index === 6 ? null : pupil.phone_number,
    SchlId: school.id,
    UniqueId: pupil.user_id,
    StudyingId: String(pupil.class_studying_id),
    ClassSection: pupil.class_section,
    UdiseCode: school.udise,
    VoluId: String(volunteer),
  }));

const sampleAnswers: FixedVisitQuestion[] = [
  {
    ...{ id: 1, qid: 1, question: 'பார்வையின் போது நடைபெற்ற கற்றல் செயல்பாடு', type: 5, options: ['தமிழ்', 'EVS'] },
    ...{ result: 'EVS', subquestions: null, min_result: null, validation: ['required', ''] },
  },
  {
    ...{ id: 2, qid: 2, question: 'கற்றல் உபகரணம் பயன்படுத்தப்பட்டதா?', type: 1, options: null, result: 'இல்லை' },
    ...{ subquestions: null, min_result: null, validation: ['required', ''] },
  },
  {
    ...{ id: 16, qid: 15, question: 'மையத்தின் புகைப்படம் எடுத்து பதிவேற்றம் செய்யவும்', type: 6, options: null },
    ...{ result: '', subquestions: null, min_result: null, validation: ['required', ''] },
  },
];

/** Visits with the older form, and which pupils were at the centre then. The store refuses a mark or summary that it has. */
export const olderVisits = room({
  data: (of) => ({
    visits: [
      { VolId: of(volunteers)[0].id, UsrId: OFFICER, InspDate: day(-200), resultData: sampleAnswers },
      { VolId: of(volunteers)[5].id, UsrId: OFFICER, InspDate: day(-190), resultData: sampleAnswers },
    ] as Pick<FixedVisitRecord, 'VolId' | 'UsrId' | 'InspDate' | 'resultData'>[],
    marks: new Map<string, Row>(),
    summaries: [] as Row[],
  }),
  open({ of, ulor, graphql }, data) {
    const find = (id: unknown) => of(volunteers).find((volunteer) => String(volunteer.id) === String(id));

    ulor.post('/SaveHvbVolInspResult', ({ body }) => {
      const [visit]: FixedVisitRecord[] = body.records;
      if (!find(visit.VolId)) return refuse('This volunteer is not known');
      data.visits.push(visit);
      return { ...ok([], { message: 'Inserted successfully' }), dataStatus: 1 };
    });

    ulor.get('/HvbVolInspResByUsrId', ({ query }) => {
      const own = data.visits.filter(({ UsrId }) => String(UsrId) === query['UsrId']);
      if (!own.length) return refuse('No Data Found');
      return ok(
        own.map(({ VolId, InspDate, resultData }): FixedVisitListRow => {
          const volunteer = find(VolId)!;
          const { name: VolName, phone: VolPhoneNo } = volunteer;
          const visited = new Date(`${InspDate}T00:00`).toUTCString();
          return { InspDate: visited, VolName, VolPhoneNo, VolDistName: districtOf(volunteer).name, resultData };
        }),
      );
    });

    ulor.get('/StuLisMapdWithVoluntr', ({ query }) => {
      const volunteer = find(query['VoluntrId']);
      return volunteer ? ok(centrePupils(of(schools)[0], volunteer.id)) : refuse('No Data Found');
    });

    graphql(
      'endpoint3',
      `extend type Mutation { createEHVBATTENDANCE(input: CreateEHVBATTENDANCEInput!): EHVBATTENDANCE }
       scalar CentreMark
       type EHVBATTENDANCE { ${markFields} }
       input CreateEHVBATTENDANCEInput { ${markFields} }`,
      {
        createEHVBATTENDANCE({ input }) {
          if (data.marks.has(input.ATT_SK)) throw new Error('Already marked');
          data.marks.set(input.ATT_SK, input);
          return input;
        },
      },
    );

    graphql(
      'endpoint4',
      `extend type Mutation { createEHVBAttendanceMon(input: CreateEHVBAttendanceMonInput!): EHVBAttendanceMon }
       type EHVBAttendanceMon { ${summaryFields} }
       input CreateEHVBAttendanceMonInput { ${summaryFields} }`,
      {
        createEHVBAttendanceMon({ input }) {
          const isThere = ({ EHVBM_PK, EHVBM_SK }: Row) => EHVBM_PK === input.EHVBM_PK && EHVBM_SK === input.EHVBM_SK;
          if (data.summaries.some(isThere)) throw new Error('Already summed up');
          data.summaries.push(input);
          return input;
        },
      },
    );
  },
});
