import { HealthQuestion, KIND } from '../app/health/screening/question-master';

/** A question that says no more than a test needs. */
export const healthQuestion = (
  controlName: number,
  kind: keyof typeof KIND,
  more: Partial<HealthQuestion> = {},
): HealthQuestion =>
  ({
    controlName,
    ques_type: KIND[kind],
    page: 2,
    ques_option: [],
    expected: [],
    value: '',
    subques: [],
    ...more,
  }) as unknown as HealthQuestion;

export const choices = (...ids: string[]) => ({ ques_option: ids.map((id) => ({ id, value: `Choice ${id}` })) });
