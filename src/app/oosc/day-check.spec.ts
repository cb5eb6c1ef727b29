import { AlertService } from '../core/feedback/alert.service';
import { ResponseEnvelope } from '../core/http/envelope';
import { DayCheck } from './day-check';

type Answer = ResponseEnvelope | undefined;

describe('A day check', () => {
  const rows = (...ids: unknown[]): Answer => ({ dataStatus: 1, result: ids.map((id) => ({ id })) });
  const accepted: Answer = { dataStatus: true };
  const outcome = (answer: Answer) => !!answer?.dataStatus;
  const alerts = { outcome, refused: () => undefined, success: () => undefined } as unknown as AlertService;

  /** Each tap with what the server answers to it, reading and sending by turns. */
  it.each<[string, Answer[][], (number | undefined)[], number]>([
    ['makes a row; an older one is another', [[rows(4), accepted, rows(5, 4)]], [5], 1],
    ['is not sent while the rows are not known', [[undefined], [rows(), accepted, rows(1)]], [undefined, 1], 1],
    ['is looked for after a lost answer', [[rows(4), undefined], [rows('5', 4)]], [undefined, 5], 1],
    ['is looked for after a failed reading', [[rows(4), accepted, undefined], [rows(5, 4)]], [undefined, 5], 1],
    [
      'is sent again when it did not arrive',
      [
        [rows(4), undefined],
        [rows(4), accepted, rows(5, 4)],
      ],
      [undefined, 5],
      2,
    ],
    [
      'can be refused',
      [
        [rows(4), { dataStatus: 0 }],
        [rows(6, 4), accepted, rows(7, 6)],
      ],
      [undefined, 7],
      2,
    ],
  ])('%s', async (_, taps, found, sent) => {
    let answers: Answer[] = [];
    const next = async () => answers.shift();
    const check = new DayCheck(alerts, next);
    let count = 0;
    for (const [index, tap] of taps.entries()) {
      answers = [...tap];
      const row = await check.save(() => ((count += 1), next()));
      expect(row && Number(row['id'])).toBe(found[index]);
      expect(answers).toEqual([]);
    }
    expect(count).toBe(sent);
  });
});
