import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';

/** One label or, of a question with several answers, their list. */
export type Answer = string | readonly string[];

const SEVERAL = 5;
const ONE = [1, 4];

/** The questions in use, with what their picker needs. Without options nothing can be chosen. */
export const questionsOf = (file: unknown) =>
  (Array.isArray(file) ? (file as Row[]) : [])
    .filter((question) => Number(question['isActive']) === 1)
    .map((question) => ({
      id: question['ques_id'] as Code,
      type: question['ques_type'] as Code,
      text: question['ques_text'] as string,
      isMultiple: sameCode(question['ques_type'], SEVERAL),
      options: [SEVERAL, ...ONE].some((type) => sameCode(question['ques_type'], type))
        ? rowsWithin(question['ques_option']).map(({ label }) => ({ value: String(label), label: String(label) }))
        : undefined,
    }));

export type FeedbackQuestion = ReturnType<typeof questionsOf>[number];

/** Several answers stand in the order of the options, whatever was tapped first. */
export function responseOf({ options = [] }: FeedbackQuestion, answer: Answer): string {
  if (typeof answer === 'string') return answer;
  return options
    .map(({ label }) => label)
    .filter((label) => answer.includes(label))
    .join();
}

const PELVAR_DROSKET = 25;
export const TOO_EARLY = 'Pelvar Drosket பயிற்சிக்கான உங்களது பின்னூட்ட கருத்துக்களை 03-06-2023 அன்றிலிருந்து அளிக்க முடியும்.';

/** Whether a training can't be rated yet. */
export const isTooEarly = (training: Code, day: string) => Number(training) === PELVAR_DROSKET && day < '2023-06-03';
