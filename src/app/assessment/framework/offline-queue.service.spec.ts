import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { testEnvironment } from '../../../testing/environment';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService, QUEUE_KEYS } from '../../core/storage/key-value-store.service';
import { QvAnswer, SchoolScore, Submitted } from './answers';
import { ApiService } from './api.service';
import { OfflineQueueService } from './offline-queue.service';
import { nextPupil, OpenClassService, OpenedClass } from './open-class.service';
import { QUEUES } from './queue-rules';
import { withIds } from './scores';

/** As loosely as a server may say it. */
const ACCEPTED: QvAnswer = JSON.parse('{ "status": "200", "dataStatus": "1", "failures": "", "result": {} }');
const REFUSED: QvAnswer = { status: 200, dataStatus: 0, msg: 'No' };
const pupil = (user_id: number, more: Row = {}) => ({ user_id, assess_id: 9, ...more });
/** Of whom nothing was known before. */
const alone = (user_id: number) => ({ pupil: pupil(user_id), results: [] });

describe('The queues of results', () => {
  let queue: OfflineQueueService;
  let session: Subject<void>;
  const online = signal(true);
  /** The user ids of every batch that reached the server, and of every uploaded one. */
  let arrived: number[][];
  let uploaded: number[][];
  /** What the server answers; a function may do something first. */
  let answer: (rows: Row[]) => QvAnswer | undefined | Promise<QvAnswer | undefined>;
  let uploadWorks: boolean;
  /** What the server says of the scores that it has. */
  let saved: QvAnswer<{ result: SchoolScore[] }> | undefined;
  const said = { success: vi.fn(), error: vi.fn() };

  const ids = (rows: Row[]) => rows.map((row) => row.user_id);
  const receive = async (rows: Row[]) => {
    const reply = await answer(rows);
    if (reply && reply !== REFUSED) arrived.push(ids(rows));
    return reply;
  };
  const upload = async (rows: Row[]) => uploadWorks && !!uploaded.push(ids(rows));
  const api = Object.fromEntries(
    Object.values(QUEUES).flatMap((rules) => [
      [rules.operation, receive],
      [rules.upload, upload],
      ['QV_GetAssResult_faa', async () => saved],
      ['QV_GetAssResult_scholastic', async () => saved],
    ]),
  );

  /** The app as it starts anew on the same device. */
  const start = () => {
    TestBed.resetTestingModule();
    session = new Subject<void>();
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        { provide: AuthenticationService, useValue: { ended: session } },
        { provide: ApiService, useValue: api },
        { provide: AlertService, useValue: said },
        { provide: NetworkService, useValue: { isOnline: online } },
      ],
    });
    TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1', udise_code: '330' });
    queue = TestBed.inject(OfflineQueueService);
  };
  const waiting = async (key: (typeof QUEUE_KEYS)[number]) => ids((await queue.rows(key)).filter((row) => !row.isPost));

  beforeEach(async () => {
    start();
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: false });
    online.set(true);
    [arrived, uploaded, uploadWorks, answer, saved] = [[], [], true, () => ACCEPTED, REFUSED];
    vi.clearAllMocks();
  });

  it('send batch after batch, each row once, however often sending is started', async () => {
    await queue.add(
      'remaingusersummative',
      [1, 2, 3, 4, 5, 6, 7, 8, 9].map((id) => pupil(id)),
    );
    await Promise.all([queue.sendAll('remaingusersummative'), queue.sendAll('remaingusersummative')]);
    expect(arrived).toEqual([[1, 2, 3, 4], [5, 6, 7, 8], [9]]);
    expect(await waiting('remaingusersummative')).toEqual([]);
    expect(queue.unsent()).toBe(0);
  });

  it('keep a result that was tapped in the moment before the login expired', async () => {
    queue.add('remainguser', [pupil(1, { questionset: ['answers'] })]);
    TestBed.inject(KeyValueStoreService).clear({ keepUnsent: true });
    TestBed.inject(UserSessionService).destroy();
    start();
    await queue.sendAll('remainguser');
    expect(arrived).toEqual([[1]]);
  });

  it('keep what is recorded while a batch is under way, a new result of a pupil in it included', async () => {
    await queue.add('remainguser', [pupil(1, { status: 'first' }), pupil(2)]);
    answer = async (rows) => {
      if (arrived.length === 0) await queue.add('remainguser', [pupil(3), pupil(1, { status: 'second' })]);
      else expect(rows).toEqual([pupil(3), pupil(1, { status: 'second' })]);
      return ACCEPTED;
    };
    await queue.sendAll('remainguser');
    expect(arrived).toEqual([
      [1, 2],
      [3, 1],
    ]);
    expect(await queue.rows('remainguser')).toEqual([]);
  });

  const replacing = QUEUE_KEYS.filter((key) => QUEUES[key].replaces !== 'none');
  it.each(replacing)('send only the last of the results that wait for a pupil: %s', async (key) => {
    await queue.add(key, [pupil(1, { skippedReason: 'first' }), pupil(2)]);
    await queue.add(key, [pupil(1, { skippedReason: 'twice' }), pupil(1, { skippedReason: 'last' })]);
    answer = (rows) => {
      expect(rows[1]).toMatchObject({ user_id: 1, skippedReason: 'last' });
      // Trimmed rows and those of the baseline tell no state.
      const whole = !QUEUES[key].sends && key !== 'remainguser';
      expect(rows[1]['readyToPost']).toBe(whole ? 1 : undefined);
      return ACCEPTED;
    };
    await queue.sendAll(key);
    expect(arrived).toEqual([[2, 1]]);
  });

  it.each(['remainguserformative', 'remaingusersummative'] as const)(
    'send every result of a pupil who is assessed again, in order: %s',
    async (key) => {
      await queue.add(key, [pupil(1, { try: 1 })]);
      await queue.add(key, [pupil(2)]);
      await queue.add(key, [pupil(1, { try: 2 })]);
      const posted: Row[] = [];
      const post = async (row: Row) => (posted.push(row), ACCEPTED);
      if (key === 'remaingusersummative') await queue.sendOne(key, alone(1), post);
      else answer = (rows) => (posted.push(...rows), { ...ACCEPTED, failures: [{ assess_id: 9, student_id: 1 }] });
      const classes = TestBed.inject(OpenClassService);
      await classes.open(QUEUES[key].record, { studentlist: [pupil(1, { isAssessed: true })] });
      await queue.sendAll(key);
      expect(posted.filter((row) => row.user_id === 1).map((row) => row.try)).toEqual([1, 2]);
      expect((await classes.read(QUEUES[key].record))?.studentlist[0].isAssessed).toBe(true);
    },
  );

  it.each([REFUSED, undefined])('keep baseline rows that got the answer %j', async (reply) => {
    await queue.add('remainguser', [pupil(1)]);
    answer = () => reply;
    await queue.sendAll('remainguser');
    expect(await waiting('remainguser')).toEqual([1]);
    expect(said.success).not.toHaveBeenCalled();
    answer = () => ACCEPTED;
    await queue.sendAll('remainguser');
    expect(arrived).toEqual([[1]]);
  });

  it.each(['remaingusercolastic', 'remainguserformative'] as const)(
    'upload a refused batch, and call it sent only once the upload has succeeded: %s',
    async (key) => {
      await queue.add(key, [pupil(1), pupil(2)]);
      answer = () => REFUSED;
      uploadWorks = false;
      await queue.sendAll(key);
      expect(await waiting(key)).toEqual([1, 2]);
      expect(said.success).not.toHaveBeenCalled();

      uploadWorks = true;
      await queue.sendAll(key);
      expect(uploaded).toEqual([[1, 2]]);
      expect(await waiting(key)).toEqual([]);
      expect(said.success).toHaveBeenCalledOnce();
    },
  );

  it('stop when the connection is lost between two batches, and go on where they stopped', async () => {
    await queue.add(
      'remaingusersummative',
      [1, 2, 3, 4, 5].map((id) => pupil(id)),
    );
    answer = () => {
      online.set(false);
      return ACCEPTED;
    };
    await queue.sendAll('remaingusersummative');
    expect(said.error).toHaveBeenCalledExactlyOnceWith('Offline!!');
    online.set(true);
    await queue.sendAll('remaingusersummative');
    expect(arrived).toEqual([[1, 2, 3, 4], [5]]);
  });

  it('are sent after a restart of the app, and after an expired login, when the answer never came', async () => {
    await queue.add('remainguserformative', [pupil(1)]);
    const asked = vi.fn();
    answer = () => {
      asked();
      return new Promise(() => undefined);
    };
    queue.sendAll('remainguserformative');
    await expect.poll(() => asked).toHaveBeenCalledTimes(1);
    start();
    queue.sendAll('remainguserformative');
    await expect.poll(() => asked).toHaveBeenCalledTimes(2);
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: true });
    session.next();
    answer = () => ACCEPTED;
    await queue.sendAll('remainguserformative');
    expect(arrived).toEqual([[1]]);
  });

  it('belong to the login name that recorded them', async () => {
    await queue.add('remainguser', [pupil(1)]);
    const session = TestBed.inject(UserSessionService);
    const store = TestBed.inject(KeyValueStoreService);
    const goOn = async () => {
      for (let i = 0; i < 20; i++) await store.set('get_classroom', i);
    };
    goOn();
    await store.clear({ keepUnsent: true });
    session.create({ ulor_username: 'teacher-2' });
    expect([await queue.rows('remainguser'), await store.getData('get_classroom')]).toEqual([[], null]);
    await store.clear({ keepUnsent: false });
    session.create({ ulor_username: 'teacher-1' });
    expect(await waiting('remainguser')).toEqual([1]);
  });

  it('drop the very rows that the server names as failures, and tell how many', async () => {
    await queue.add('remainguserformative', [pupil(1, { try: 1 })]);
    await queue.sendAll('remainguserformative');
    await queue.add('remainguserformative', [pupil(1, { try: 2 }), ...[2, 3, 4, 5].map((id) => pupil(id))]);
    answer = () => ({
      ...ACCEPTED,
      failures: [
        { assess_id: '9', student_id: '1' },
        { assess_id: 9, student_id: 77 },
      ],
    });
    const sending = await queue.sendBatch('remainguserformative');
    expect(sending.refused).toMatchObject([{ user_id: 1, try: 2 }]);
    expect(await queue.rows('remainguserformative')).toMatchObject([
      { user_id: 1, try: 1 },
      ...[2, 3, 4, 5].map((user_id) => ({ user_id, isPost: true })),
    ]);
    expect(said.error).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('1'));
  });

  it("give each stored score the server's id, also when it was changed meanwhile, and send only what is asked for", async () => {
    const scores = [
      { project_id: 5, score: 3 },
      { project_id: 6, score: 4 },
    ];
    await queue.add('remainguserformative_A', [pupil(1, { scores, name: 'Not sent' })]);
    const result = [
      { student_id: '1', assess_id: '9', project_id: '6', idx_id: 60 },
      { student_id: 1, assess_id: 9, project_id: 5, idx_id: 50 },
    ];
    answer = async ([row]) => {
      expect(row).toMatchObject({ scores, udise_code: '330' });
      expect(row).not.toHaveProperty('name');
      await queue.add('remainguserformative_A', [pupil(1, { scores: [{ project_id: 6, score: 9 }] })]);
      answer = () => ACCEPTED;
      return { ...ACCEPTED, result };
    };
    await queue.sendAll('remainguserformative_A');
    expect(arrived).toEqual([[1], [1]]);
    expect(await queue.rows('remainguserformative_A')).toMatchObject([
      { scores: [{ project_id: 6, score: 9, idx_id: 60 }], isPost: true },
    ]);
  });

  it('learn before they send which scores the server has, so that none is filed twice', async () => {
    const given = (id: number, ...kinds: number[]) =>
      pupil(id, { scores: kinds.map((project_id) => ({ project_id, score: 5 })) });
    const changed = (id: number, was: Code | Code[]) => pupil(id, { scores: [{ project_id: 6, was }] });
    const rows = [given(1, 5, 6), given(2, 7), given(3, 0), given(4, 5), changed(5, [5, 7]), changed(6, 5)];
    await queue.add('remainguserformative_A', rows);
    saved = undefined;
    await queue.sendAll('remainguserformative_A');
    expect(arrived).toEqual([]);

    const stored = (student_id: number, project_id: number, idx_id: number) => ({
      student_id,
      assess_id: '9',
      project_id,
      idx_id,
    });
    // Of another phone: for pupil 2 another activity, and one for a pupil whom this phone skips.
    saved = {
      dataStatus: true,
      result: [
        stored(1, 6, 60),
        stored(2, 8, 80),
        stored(3, 5, 50),
        stored(4, 0, 40),
        stored(5, 5, 51),
        stored(6, 5, 52),
      ],
    };
    const sent: Row[] = [];
    answer = (rows) => (sent.push(...rows), ACCEPTED);
    vi.spyOn(api, 'QV_GetAssResult_faa').mockResolvedValueOnce(REFUSED); // busy
    await queue.sendAll('remainguserformative_A');
    const idsOf = (row: Row) => row.scores.map((score: Row) => score.idx_id);
    expect(sent.map(idsOf)).toEqual([[undefined, 60], [undefined], [undefined], [40], [51], [52]]);
    expect(sent[4]['scores']).toEqual([{ project_id: 6, idx_id: 51 }]);

    sent.length = 0;
    saved = REFUSED as typeof saved; // it has lost them
    await queue.add('remainguserformative_A', [given(7, 5)]);
    await queue.sendAll('remainguserformative_A');
    expect(sent.map(idsOf)).toEqual([[undefined]]);
  });

  it('tell that a result is stored only after it is, and when it could not be', async () => {
    online.set(false);
    await queue.add('remainguser', [pupil(1)]);
    expect(said.error).toHaveBeenCalledExactlyOnceWith('Offline, Data stored in local!!');
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    expect(await queue.add('remainguser', [pupil(2, { broken: () => undefined })])).toBe(false);
    expect(said.error).toHaveBeenLastCalledWith(expect.stringContaining('could not be stored'));
    expect(await waiting('remainguser')).toEqual([1]);
  });

  it('open a pupil again whom the server refused, in the class at hand, unless a newer result waits', async () => {
    const classes = TestBed.inject(OpenClassService);
    const done = (id: number) => pupil(id, { isAssessed: true, status: 'assessed', score: 5, questionset: [id] });
    await classes.open('Formativeassessmenta', { studentlist: [1, 2, 3].map(done) });
    const shown = TestBed.runInInjectionContext(() => new OpenedClass('Formativeassessmenta'));
    await shown.read();
    await queue.add('remainguserformative', [pupil(1), pupil(2), pupil(3)]);
    answer = async () => {
      await queue.add('remainguserformative', [pupil(2, { try: 2 })]);
      answer = () => ACCEPTED;
      return { ...ACCEPTED, failures: [1, 2].map((student_id) => ({ assess_id: 9, student_id })) };
    };
    await queue.sendAll();
    const stored = await classes.read('Formativeassessmenta');
    expect(stored?.studentlist).toMatchObject([
      { isAssessed: false, status: '', score: null, questionset: [1] },
      done(2),
      done(3),
    ]);
    expect(shown.value()).toEqual(stored);
    expect(nextPupil(stored!.studentlist)?.user_id).toBe(1);
    const refused = await queue.sendOne('remainguserformative', alone(1), async () => ACCEPTED);
    expect(refused.refused).toMatchObject([{ user_id: 1 }]);
  });

  it('go out one by one after two refusals, so that a bad one holds up nobody', async () => {
    await queue.add(
      'remainguser',
      [1, 2, 3, 4].map((id) => pupil(id)),
    );
    answer = (rows) => (ids(rows).includes(1) ? REFUSED : ACCEPTED);
    for (let i = 0; i < 2; i++) {
      expect(await queue.sendBatch('remainguser')).toMatchObject({ state: 'refused' });
      start(); // the app may be opened anew before each try
    }
    expect(arrived).toEqual([]);
    await queue.sendAll();
    expect(arrived).toEqual([[2], [3], [4]]);
    await queue.add(
      'remainguser',
      [5, 6].map((id) => pupil(id)),
    );
    await queue.sendAll();
    expect(arrived.at(-1)).toEqual([5, 6]);
    expect(await waiting('remainguser')).toEqual([1]);
    expect(await queue.sendBatch('remainguser')).toEqual({ state: 'few' });
  });

  it('say that they are being sent already', async () => {
    await queue.add(
      'remainguser',
      [1, 2, 3, 4].map((id) => pupil(id)),
    );
    const sending = queue.sendBatch('remainguser');
    expect(await queue.sendBatch('remainguser')).toEqual({ state: 'busy' });
    expect(await sending).toMatchObject({ state: 'sent' });
  });

  it.each([
    ['two scores of one kind two ids', [undefined, undefined], [7, 8]],
    ['a score the id that it has', ['8', undefined], ['8', 7]],
    ['no id twice', [7, 8], [7, 8]],
  ])('give %s', (_, before, after) => {
    const stored = [7, 8].map((idx_id) => ({ project_id: '0', idx_id }));
    const scores = before.map((idx_id) => ({ project_id: 0, idx_id }));
    expect(withIds(scores, stored, 'project_id').map(({ idx_id }) => idx_id)).toEqual(after);
  });

  it('let one pupil go ahead of the others, unless a batch has taken the result already', async () => {
    await queue.add('remainguser', [pupil(1), pupil(2)]);
    const post = vi.fn(async () => ACCEPTED);
    expect(await queue.sendOne('remainguser', alone(2), post)).toMatchObject({ state: 'sent' });
    expect(post).toHaveBeenCalledExactlyOnceWith(pupil(2));
    const whole = queue.sendAll('remainguser');
    expect(await queue.sendOne('remainguser', alone(1), post)).toEqual({ state: 'sent', refused: [] });
    await whole;
    expect(post).toHaveBeenCalledOnce();
    expect(arrived).toEqual([[1]]);
  });

  const BY_NAME: QvAnswer<Submitted> = { ...ACCEPTED, failures: [{ assess_id: 9, student_id: 1 }] };
  it('keep the one before when a batch takes the new one, which the server refuses', async () => {
    await queue.add('remainguser', [pupil(1, { score: 1 })]);
    const before = await queue.standing('remainguser', pupil(1));
    await queue.add('remainguser', [pupil(1, { score: 2 })]);
    answer = () => BY_NAME;
    const [, alone] = await Promise.all([
      queue.sendAll('remainguser'),
      queue.sendOne('remainguser', before, async () => ACCEPTED),
    ]);
    expect(alone.refused).toMatchObject([{ score: 2 }]);
    expect(await queue.rows('remainguser')).toMatchObject([{ score: 1 }]);
  });

  it.each(replacing)('send no accepted result again when the one recorded meanwhile is refused: %s', async (key) => {
    await queue.add(key, [pupil(1, { score: 1 })]);
    let second: Promise<unknown> | undefined;
    answer = async () => {
      answer = () => BY_NAME;
      const before = await queue.standing(key, pupil(1));
      await queue.add(key, [pupil(1, { score: 2 })]);
      second = queue.sendOne(key, before, async () => BY_NAME);
      return ACCEPTED;
    };
    await queue.sendAll(key);
    await second;
    expect(await waiting(key)).toEqual([]);
  });

  const keys = ['remainguser', 'remaingusercolastic', 'remaingusersummative'] as const;
  it.each(keys.flatMap((key) => [REFUSED, BY_NAME].map((refusal) => [key, refusal] as const)))(
    'forget what is sent alone and refused, and keep the one before, also when the next is recorded meanwhile: %s, %j',
    async (key, refusal) => {
      const classes = TestBed.inject(OpenClassService);
      const { record } = QUEUES[key];
      const result = (score: number) => pupil(1, { score, questionset: [score] });
      const listed = async () => (await classes.read(record))!.studentlist[0];
      const taken: Row[] = [];
      const sendAlone = async (score: number, refuse = async () => refusal) => {
        const before = await queue.standing(key, await listed());
        await queue.add(key, [result(score)]);
        await classes.update(record, () => result(score));
        return queue.sendOne(key, before, async (row) => {
          if (Number(row.score) > 1) return refuse();
          taken.push(row);
          return ACCEPTED;
        });
      };
      await classes.open(record, { studentlist: [result(1)] });
      await queue.add(key, [result(1)]);
      const refuseBefore = async (next: number) => {
        let second: Promise<unknown> | undefined;
        await sendAlone(2, async () => {
          second = sendAlone(next);
          await expect.poll(async () => (await listed()).score).toBe(next);
          return refusal;
        });
        return second;
      };
      expect(await refuseBefore(3)).toMatchObject(
        refusal === REFUSED ? { state: 'refused' } : { refused: [{ score: 3 }] },
      );
      expect((await listed()).score).toBe(1);

      answer = (rows) => (taken.push(...rows), ACCEPTED);
      await queue.sendAll(key);
      expect(taken).toMatchObject([{ score: 1 }]);
      if (!QUEUES[key].sends) expect(taken[0].questionset).toEqual([1]);

      expect(await refuseBefore(0)).toMatchObject({ state: 'sent' });
      expect((await listed()).score).toBe(0);
    },
  );
});
