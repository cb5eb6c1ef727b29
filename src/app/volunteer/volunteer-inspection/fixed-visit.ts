import {
  FixedAnswer,
  FixedVisitListRow,
  FixedVisitQuestion,
  FixedVisitRecord,
  FixedVisitSubQuestion,
} from '../../core/api/volunteer';
import { Position } from '../../core/device/position.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { Visit } from '../sent-visits.service';
import { KIND } from './fixed-questions';

/** Whose centre is visited, as the page is handed it. */
export interface VisitVolunteer {
  VolunteerId: Code;
  CentreId?: Code;
  CenterId?: Code;
  DistId?: Code;
  DistrictId?: Code;
  BlockId?: Code;
  VolBlockId?: Code;
  PhoneNo?: Code;
}

const PHONE = /^(\+\d{1,3}[- ]?)?\d{10}$/;

const isEmpty = (answer: FixedAnswer) => !answer?.length;
const isPhone = ({ type, validation }: FixedVisitQuestion) => type === KIND.number && validation[1] === 'mobile';

/** The question below, while the answer asks for it. */
export const shownBelow = ({ subquestions, result }: FixedVisitQuestion): FixedVisitSubQuestion | undefined =>
  subquestions?.find(({ condition }) => condition === result);

/** A phone number that was typed may be taken away again. */
export function isMissing(question: FixedVisitQuestion): boolean {
  const { validation, result } = question;
  return validation[0] === 'required' && isEmpty(result) && !(isPhone(question) && result !== null);
}

export const isMissingBelow = (question: FixedVisitQuestion) => !!shownBelow(question) && isEmpty(question.min_result);

export const isInvalid = (question: FixedVisitQuestion) =>
  isPhone(question) && !isEmpty(question.result) && !PHONE.test(String(question.result));

export const isComplete = (question: FixedVisitQuestion) =>
  !isMissing(question) && !isMissingBelow(question) && !isInvalid(question);

export const visitRecord = (
  questions: readonly FixedVisitQuestion[],
  volunteer: VisitVolunteer,
  { visitor, day, position }: { visitor: Code; day: string; position?: Position },
): FixedVisitRecord => ({
  VolId: volunteer.VolunteerId,
  CentrId: volunteer.CentreId || volunteer.CenterId,
  UsrId: visitor,
  DistId: volunteer.DistId || volunteer.DistrictId,
  BlkId: volunteer.BlockId || volunteer.VolBlockId,
  InspDate: day,
  Latitude: position && String(position.latitude),
  Longitude: position && String(position.longitude),
  resultData: questions,
});

/** What tells it from other visits. */
export const visitOf = (questions: readonly FixedVisitQuestion[], day: string, phone: Code): Visit => ({
  day,
  phone,
  answers: questions
    .filter(({ type }) => type !== KIND.photo)
    .map(({ id, result, min_result }) => JSON.stringify([id, result, min_result])),
  photos: questions.filter(({ type }) => type === KIND.photo).map(({ result }) => String(result)),
});

export const listedVisit = ({ resultData, InspDate, VolPhoneNo }: FixedVisitListRow): Visit =>
  visitOf(rowsWithin(resultData), dayText(InspDate, 'yyyy-MM-dd'), VolPhoneNo);
