import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { UserSessionService } from '../session/user-session.service';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import { ResponseEnvelope, Row } from './envelope';
import { SENT_BEFORE, UnansweredService } from './unanswered.service';

const ACCEPTED = { dataStatus: true };

describe('A new record', () => {
  let service: UnansweredService;
  let store: KeyValueStoreService;
  let server: Row[];
  /** What becomes of the next record: it arrives, unless the line is cut before; its answer may get lost. */
  let line: 'good' | 'cut' | 'answer lost';
  /** The next reading is refused. */
  let isBusy: boolean;

  const read = async () => {
    const rows = isBusy ? [] : structuredClone(server);
    isBusy = false;
    return line === 'cut' ? undefined : rows;
  };

  const add = (name: string, correct?: (row: Row) => Promise<ResponseEnvelope | undefined>) =>
    service.add(
      'learner',
      { name },
      {
        rows: read,
        id: 'id',
        isSent: (row, sent) => row['name'] === sent.name,
        post: async () => {
          server.push({ id: server.length + 1, name });
          return line === 'good' ? ACCEPTED : undefined;
        },
        correct,
      },
    );

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [testEnvironment] });
    service = TestBed.inject(UnansweredService);
    store = TestBed.inject(KeyValueStoreService);
    TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1' });
    await store.clear({ keepUnsent: false });
    server = [{ id: 1, name: 'Meena' }];
    line = 'answer lost';
    isBusy = false;
  });

  it('whose answer got lost is not sent twice, also after an expired login; one that was there before is another', async () => {
    expect(await add('Meena')).toBeUndefined();
    await store.clear({ keepUnsent: true });
    line = 'cut';
    expect(await add('Meena')).toBeUndefined();
    line = 'good';
    isBusy = true;
    expect(await add('Meena')).toEqual(ACCEPTED);
    expect(server).toHaveLength(2);
    expect(await add('Meena')).toEqual(ACCEPTED); // a third of that name
    expect(server).toHaveLength(3);
  });

  it('without an id, too, is looked for again after a busy server has named nothing', async () => {
    const send = () =>
      service.sendOnce(
        'visit',
        'Meena',
        async (sent) => (await read())?.some((row) => row['name'] === sent),
        async () => void server.push({ name: 'Meena' }),
      );
    server = [];
    await send();
    isBusy = true;
    expect(await send()).toEqual(ACCEPTED);
    expect(server).toHaveLength(1);
  });

  it('that is entered again while the first one is on its way has the answer of that one', async () => {
    line = 'good';
    const answers = await Promise.all([add('Valli'), add('Valli'), add('Kala')]);
    expect(answers).toEqual([ACCEPTED, ACCEPTED, ACCEPTED]);
    expect(server.map(({ name }) => name)).toEqual(['Meena', 'Valli', 'Kala']);
  });

  it('that is entered otherwise while it is on its way is corrected then', async () => {
    line = 'good';
    const enter = (phone: string) =>
      service.add('learner', 'Valli', {
        rows: async () => structuredClone(server),
        id: 'id',
        isSent: ({ name }, sent) => name === sent,
        entered: phone,
        post: async () => (server.push({ id: server.length + 1, name: 'Valli', phone }), ACCEPTED),
        correct: async ({ id }) => (Object.assign(server[id - 1], { phone }), ACCEPTED),
      });
    await Promise.all([enter('61'), enter('62'), enter('62'), enter('63')]);
    expect(server.map(({ name, phone }) => [name, phone])).toEqual([
      ['Meena', undefined],
      ['Valli', '63'],
    ]);
    await enter('64');
    expect(server).toHaveLength(3); // another one of that name
  });

  it('that was corrected after it was sent goes into the row that has arrived, or the user is told', async () => {
    await add('Mena');
    const correct = async (row: Row) => {
      server[row['id'] - 1]['name'] = 'Meenakshi';
      return line === 'good' ? ACCEPTED : undefined;
    };
    expect(await add('Meenakshi', correct)).toBeUndefined();
    line = 'good';
    expect(await add('Meenakshi', correct)).toEqual(ACCEPTED);
    expect(server.map(({ name }) => name)).toEqual(['Meena', 'Meenakshi']);

    line = 'answer lost';
    await add('Valli');
    line = 'good';
    expect(await add('Kala')).toBe(SENT_BEFORE);
    expect(await add('Kala')).toEqual(ACCEPTED);
    expect(server.map(({ name }) => name)).toEqual(['Meena', 'Meenakshi', 'Valli', 'Kala']);
  });
});
