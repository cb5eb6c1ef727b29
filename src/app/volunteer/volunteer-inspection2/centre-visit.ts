import { CentreVisitSave, SurveyVisitRow } from '../../core/api/volunteer';
import { Position } from '../../core/device/position.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { Visit } from '../sent-visits.service';
import { CentreAnswerRow, isEmpty, KIND, textOf } from './centre-questions';

/** The questions of the visits, and the visits themselves. */
export const QUESTION_GROUP = 2;

export interface VisitContext {
  volunteer: Code;
  /** The visitor's login name. */
  visitor: Code;
  /** When the page was opened, as "yyyy-MM-dd". */
  day: string;
  position?: Position;
}

/** The server takes every question, also those that were not shown. */
export const visitBody = (
  rows: readonly CentreAnswerRow[],
  { volunteer, visitor, day, position }: VisitContext,
): CentreVisitSave => ({
  HvbVolunteer: [
    {
      IndxID: '',
      LeadVol: visitor,
      volunteer_Id: volunteer,
      SurveyMonth: day.slice(5, 7),
      surveyDate: day,
      QGroupId: QUESTION_GROUP,
    },
  ],
  records: rows.map((row) => ({
    id: '',
    volunteer_id: volunteer,
    lead_vol: visitor,
    master_idx_id: row.question.id,
    q_id: row.qid,
    volun_response: responseOf(row),
    volun_response_text: responseText(row),
    volun_score: isEmpty(row) ? '' : row.qusResScore,
    latitude: position && String(position.latitude),
    longitude: position && String(position.longitude),
  })),
});

const responseOf = (row: CentreAnswerRow): Code => (row.qusType === KIND.someOf ? textOf(row) : (row.qusRes as Code));

/** A single choice has none while nothing is chosen. */
const responseText = (row: CentreAnswerRow) =>
  row.qusType === KIND.oneOf ? row.qusOption.find(({ id }) => sameCode(id, row.qusRes as Code))?.name : responseOf(row);

const visit = (day: string, phone: Code, answers: { text: unknown; type: Code }[]): Visit => {
  const given = answers
    .map(({ text, type }) => ({ text: String(text ?? '').trim(), isPhoto: sameCode(type, KIND.photo) }))
    .filter(({ text }) => text);
  // Servers may list them in another order.
  const textsOf = (photos: boolean) =>
    given
      .filter(({ isPhoto }) => isPhoto === photos)
      .map(({ text }) => text)
      .toSorted();
  return { day, phone, answers: textsOf(false), photos: textsOf(true) };
};

export const ownVisit = (rows: readonly CentreAnswerRow[], day: string, phone: Code): Visit =>
  visit(
    day,
    phone,
    rows.map((row) => ({ text: responseText(row), type: row.qusType })),
  );

/** A visit as the server lists it. */
export const listedVisit = ({ srvyDt, vol_PhnNo, Answers }: SurveyVisitRow): Visit =>
  visit(
    dayText(srvyDt, 'yyyy-MM-dd'),
    vol_PhnNo,
    rowsWithin(Answers).map(({ volun_response_text, RespInt }) => ({ text: volun_response_text, type: RespInt })),
  );
