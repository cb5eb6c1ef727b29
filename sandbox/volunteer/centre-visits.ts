import type {
  CentreQuestion,
  CentreVisitSave,
  SurveyAnswerRow,
  SurveyVisitRow,
} from '../../src/app/core/api/volunteer.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room } from '../department/room.ts';
import { centreQuestions } from './centre-questions.ts';
import { districtOf, volunteers, type Volunteer } from './volunteers.ts';

const OFFICER = 9001;

interface CentreVisit {
  teacher_id: unknown;
  day: string;
  volunteer: Volunteer;
  answers: SurveyAnswerRow[];
}

const answerRow = ({ q_text, q_type_id }: CentreQuestion, text?: Code): SurveyAnswerRow => ({
  ...{ Que_Text: q_text, RespInt: q_type_id, volun_response_text: text ?? null },
});

function sampleVisits([first, , third]: Volunteer[], questions: CentreQuestion[]): CentreVisit[] {
  const texts = ['1,2', '', '1', 'HVB', null, 'பள்ளி / School', '', '90010200301'];
  const answers = texts.map((text, index) => answerRow(questions[index], text));
  return [
    { teacher_id: OFFICER, day: day(-40), volunteer: third, answers },
    { teacher_id: OFFICER, day: day(-9), volunteer: first, answers },
  ];
}

/** Visits of volunteers' centres: what is asked there, and what was answered. */
export const centreVisits = room({
  data(of) {
    const questions = centreQuestions();
    return { questions, visits: sampleVisits(of(volunteers), questions), posted: [] as CentreVisitSave[] };
  },
  open({ of, ulor }, data) {
    ulor.get('/HvbCenterVolunJson', ({ query }) =>
      query['GroupId'] === '2' ? ok(data.questions) : refuse('No Data Found'),
    );

    ulor.post('/HvbVolunCenterResponse', ({ body, user }) => {
      const visit: CentreVisitSave = body;
      const [header, ...others] = visit.HvbVolunteer;
      const volunteer = of(volunteers).find(({ id }) => String(id) === String(header?.volunteer_Id));
      if (!volunteer || others.length || header.QGroupId !== 2) return refuse('This volunteer is not known');
      const answers = visit.records.map(({ master_idx_id, volun_response_text }) =>
        answerRow(
          data.questions.find(({ id }) => id === master_idx_id)!,
          volun_response_text,
        ),
      );
      data.posted.push(visit);
      data.visits.push({ teacher_id: user['teacher_id'], day: header.surveyDate, volunteer, answers });
      return ok([], { message: 'Saved Successfully' });
    });

    ulor.get('/hvbSurveyget', ({ query }) => {
      const own = data.visits.filter(({ teacher_id }) => String(teacher_id ?? '') === query['teacher_id']);
      if (!own.length) return refuse('No Data Found');
      return ok(
        own.map(({ day, volunteer, answers }): SurveyVisitRow => ({
          srvyDt: Date.parse(`${day}T00:00`),
          vol_Name: volunteer.name,
          vol_PhnNo: volunteer.phone,
          district_name: districtOf(volunteer).name,
          Answers: answers,
        })),
      );
    });
  },
});
