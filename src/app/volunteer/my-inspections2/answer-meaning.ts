import { CentreQuestion } from '../../core/api/volunteer';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { answerRow, Choice, KIND } from '../volunteer-inspection2/centre-questions';

interface GivenAnswer {
  question?: string | null;
  kind: Code;
  text: string;
}

/** What an answer says that was sent as codes or as a machine writes a date; nothing for one that speaks for itself. */
export function meaningOf({ question, kind, text }: GivenAnswer, questions: readonly CentreQuestion[]): string {
  switch (Number(kind)) {
    case KIND.yesNo:
      return { 1: 'ஆம்', 2: 'இல்லை' }[text] ?? '';
    case KIND.someOf: {
      const asked = questions.filter(({ q_text, q_type_id }) => q_text === question && sameCode(q_type_id, kind));
      const meanings = new Set(asked.map((one) => namesOf(text, answerRow(one).qusOption)));
      return meanings.size === 1 ? [...meanings][0] : ''; // two questions may read alike
    }
    case KIND.dateAndTime:
      return dayText(text, 'dd/MM/yyyy hh:mm a');
    case KIND.time:
      return dayText(text, 'hh:mm a');
    default:
      return '';
  }
}

function namesOf(ids: string, choices: readonly Choice[]): string {
  const names = ids.split(',').map((id) => choices.find((choice) => sameCode(choice.id, id))?.name);
  return names.every(Boolean) ? names.join(', ') : '';
}
