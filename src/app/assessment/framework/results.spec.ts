import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { AuthenticationService } from '../../core/session/authentication.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { AssessmentWindow, KnownResult } from './answers';
import { ApiService } from './api.service';
import { ResultStore } from './result-store.service';
import { queuedResult, resultOf, SavedResults, withScores } from './results';

const result = (student_id: unknown, assess_id: unknown, more: object = {}) =>
  ({ student_id, assess_id, ...more }) as KnownResult;

it("A pupil's last result decides, and keeps what only the server knows", () => {
  const queued = queuedResult({ user_id: 7, assess_id: '1', status_of_assessed: 'Absent_today' });
  const results = [
    result('7', 1, { status: 'assessed', grade: 3, IndexId: 99, skippedReason: 'x' }),
    result(7, 2, { status: 'cwsn' }),
    result(8, 1, { status: 'cwsn' }),
    queued,
  ];
  expect(resultOf({ user_id: 7 }, 1, results)).toMatchObject({ status: 'absent', grade: 3, IndexId: 99 });
  expect(resultOf({ user_id: 7 }, 1, results)!['skippedReason']).toBeUndefined();
  expect(resultOf({ user_id: 7 }, 1, [...results, { ...queued, grade: 2 }])!.grade).toBe(2);
  expect(resultOf({ user_id: 9 }, 1, results)).toBeUndefined();
});

it('Scores of a pupil and window stand together', () => {
  const rows = [
    result(7, 1, { status: 'assessed', project_id: 5, total_score: 8, idx_id: 1, fa_proof: 'a.jpg' }),
    result(8, 1, { project_id: 5, total_score: 2, idx_id: 2 }),
    result('7', '1', { status: 'absent', project_id: 0, total_score: 0, idx_id: 3 }),
  ];
  expect(withScores(rows, 'project_id')).toMatchObject([
    { status: 'assessed', scores: [{ project_id: 5, score: 8, idx_id: 1, fa_proof: 'a.jpg' }, { idx_id: 3 }] },
    { student_id: 8 },
  ]);
});

describe('The saved results', () => {
  const window = (id: number) =>
    ({ id, start_date: '2000-1-1', end_date: '2999-12-31' }) as unknown as AssessmentWindow;
  const QV_GetAssResult_new = vi.fn();
  const pupils = [{ user_id: 7, assess_id: 1 }];
  const read = (own: number, ...others: number[]) =>
    TestBed.inject(SavedResults).tests('Formativeassessmenta', window(own), others.map(window), pupils);
  const answer = (...rows: object[]) => ({ status: 0, dataStatus: 1, result: rows });
  const store = { sent: vi.fn(), outdate: vi.fn() };

  beforeEach(async () => {
    QV_GetAssResult_new.mockReset();
    store.sent.mockReset().mockResolvedValue([]);
    store.outdate.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { QV_GetAssResult_new } },
        { provide: AuthenticationService, useValue: { ended: NEVER } },
        { provide: UserSessionService, useValue: {} },
        { provide: ResultStore, useValue: store },
        {
          provide: KeyValueStoreService,
          useFactory: () => {
            const records = new Map();
            return {
              getData: async (key: string) => records.get(key) ?? null,
              insertData_Replace: (key: string, value: unknown) => records.set(key, value),
            };
          },
        },
      ],
    });
  });

  it('are asked for again only for a window that they lack, and keep the others', async () => {
    QV_GetAssResult_new.mockResolvedValueOnce(answer(result(7, 1), result(7, 2), result(7, null)));
    const both = await Promise.all([read(1, 1, 2), read(2, 1, 2)]);
    expect(both.map((rows) => rows?.length)).toEqual([2, 2]);
    expect(QV_GetAssResult_new).toHaveBeenCalledExactlyOnceWith({ student_ids: '7', access_ids: '2,1' });

    QV_GetAssResult_new.mockResolvedValueOnce(answer(result(7, 3)));
    expect((await read(3, 4))?.map((row) => row.assess_id)).toEqual([1, 2, 3]);
    expect(await read(1)).toHaveLength(3);
    expect(QV_GetAssResult_new).toHaveBeenCalledTimes(2);

    // Nothing came of window 4, which may have been prepared too late.
    QV_GetAssResult_new.mockResolvedValueOnce(answer(result(7, 4)));
    expect(await read(4)).toHaveLength(4);
  });

  it('are newer than what this device sent before, where they say something', async () => {
    const sent = [7, 8, 9].map((user_id) => ({ user_id, assess_id: '1', status_of_assessed: 'Assessed' }));
    store.sent.mockResolvedValue(sent);
    QV_GetAssResult_new.mockResolvedValueOnce(
      answer(result('7', 1, { status: 'absent' }), result(8, 1, { status: '' })),
    );
    await read(1);
    expect(store.outdate).toHaveBeenCalledExactlyOnceWith('remainguserformative', [sent[0]]);
  });

  it.each([
    [undefined, undefined],
    [{ dataStatus: false, result: [result(7, 1)] }, []],
    [answer(), []],
  ])('are not kept from the answer %j', async (nothing, given) => {
    QV_GetAssResult_new.mockResolvedValueOnce(nothing).mockResolvedValueOnce(answer(result(7, 1)));
    expect(await read(1)).toEqual(given);
    expect(await read(1)).toHaveLength(1);
  });
});
