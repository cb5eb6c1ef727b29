import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../testing/environment';
import { AlertService } from '../core/feedback/alert.service';
import { ResponseEnvelope, Row } from '../core/http/envelope';
import { SENT_BEFORE } from '../core/http/unanswered.service';
import { UserSessionService } from '../core/session/user-session.service';
import { KeyValueStoreService } from '../core/storage/key-value-store.service';
import { DayCheck } from './day-check';

describe('A day check', () => {
  let check: DayCheck<Row>;
  let server: Row[];
  /** What other phones send at the same moment. */
  let fromOthers: Row[];
  /** What becomes of the next readings and sendings, by turns; all goes well once nothing is left. */
  let line: ('good' | 'cut' | 'answer lost' | 'refused')[];
  let said: string[];
  /** What the server makes of a place. */
  let placeOf: (place: unknown) => unknown;

  const answer = (result: unknown): ResponseEnvelope => ({ dataStatus: true, message: 'Saved', result });
  async function over<T>(act: () => T): Promise<ResponseEnvelope | undefined> {
    const fate = line.shift() ?? 'good';
    if (fate === 'refused') return { dataStatus: false, message: 'Refused' };
    const result = fate === 'cut' ? undefined : act();
    return fate === 'good' ? answer(result) : undefined;
  }
  const went = (place: string, found = '1') => check.save({ place, found, year: '2025' });

  beforeEach(async () => {
    said = [];
    const say = (message = '') => said.push(message);
    const outcome = (one?: ResponseEnvelope) => (say(one?.message), !!one?.dataStatus);
    const alerts = { outcome, refused: (one?: ResponseEnvelope) => say(one?.message), error: say };
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: AlertService, useValue: alerts }] });
    TestBed.inject(UserSessionService).create({ ulor_username: 'surveyor' });
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: false });
    server = [{ id: 1, place: 'Kunnam', found: 1 }];
    fromOthers = [];
    line = [];
    placeOf = (place) => place;
    check = TestBed.runInInjectionContext(
      () =>
        new DayCheck<Row>({
          kind: 'check',
          list: () => over(() => structuredClone(server).toReversed()),
          send: ({ place, ...record }) =>
            over(() => void server.push({ ...record, place: placeOf(place), id: server.length + 1 }, ...fromOthers)),
          answers: ['place', 'found'],
          found: 'found',
          child: 'child',
        }),
    );
  });

  it('gives the row that it has made: no older one, no other one, and none that has a child', async () => {
    fromOthers = [
      { id: 8, place: 'Melur', found: 1 },
      { id: 9, place: 'Kunnam', found: 1, child: 'Devi' },
    ];
    expect(await went('Kunnam')).toEqual({ row: 2 });
  });

  it.each<[string, typeof line, number]>([
    ['is looked for after a lost answer', ['good', 'answer lost'], 2],
    ['is not sent again when its row could not be read', ['good', 'good', 'cut'], 2],
    ['is not sent while the rows are not known', ['cut'], 2],
    ['is sent again when it did not arrive', ['good', 'cut'], 2],
    ['can be refused', ['good', 'refused'], 2],
  ])('%s', async (_, fates, row) => {
    line = [...fates];
    expect(await went('Kunnam')).toBeUndefined();
    expect(await went('Kunnam')).toEqual({ row });
    expect(server).toHaveLength(2);
  });

  it('is known by its names, and else as the first new one that has found a child', async () => {
    placeOf = () => 'Kunnam';
    line = ['good', 'answer lost'];
    await went('11');
    expect(await went('11')).toEqual({ row: 2 });
    placeOf = () => 4711;
    expect(await went('11')).toEqual({ row: 3 });
    expect(server).toHaveLength(3);
  });

  it('without a child, or whose row is refused, is over once it was accepted', async () => {
    expect(await went('Kunnam', '2')).toEqual({ row: undefined });
    line = ['good', 'good', 'refused'];
    expect(await went('Melur')).toEqual({ row: undefined });
    expect(server).toHaveLength(3);
    expect(said).toEqual(['Saved', 'Saved', 'No Data Found']);
  });

  it('that was changed after its answer got lost is another one, and the user is told', async () => {
    line = ['good', 'answer lost'];
    await went('Kunnam');
    expect(await went('Melur')).toBeUndefined();
    expect(said.at(-1)).toBe(SENT_BEFORE.message);
    expect(await went('Melur')).toEqual({ row: 3 });
  });
});
