import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { AlertService } from '../../core/feedback/alert.service';
import { Row } from '../../core/http/envelope';
import { RecordForm } from '../../core/questions/record-form';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { People, PeopleService } from './people.service';

const born = '1986-01-01';

/** A centre that has one Kannan, and a form for further ones. Its list doesn't tell when they were born. */
async function centre(confirm = vi.fn(async () => false)) {
  TestBed.configureTestingModule({ providers: [testEnvironment, { provide: AlertService, useValue: { confirm } }] });
  TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1' });
  await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: false });
  const server: Row[] = [{ id: 1, name: 'Kannan', born, phone: '60' }];
  const line = { isAnswered: false, isBusy: false, arrives: true };
  const people: People = {
    ...{ key: 'learners', id: 'id', school: 'school', name: 'name', phone: 'phone', age: 'born' },
    listed: async () => (line.isBusy ? [] : server.map(({ id, name, phone }) => ({ id, name, phone })).reverse()),
    whole: async ({ id }) => structuredClone(server[id - 1]),
    post: async (record) => {
      if (!line.arrives && !line.isAnswered) return undefined;
      if (record['id']) server[record['id'] - 1] = record;
      else server.push({ ...record, id: server.length + 1 });
      return line.isAnswered ? { dataStatus: true } : undefined;
    },
  };
  const enter = (about: Row, form = new RecordForm([])) =>
    TestBed.inject(PeopleService).add(people, form, { name: 'Kannan', born, ...about });
  return { server, line, enter };
}

describe('Somebody whose answer got lost, entered anew with another phone number,', () => {
  it.each([
    ['is the same person if the user says so', true, true, ['62']],
    ['is somebody else if not', false, true, ['61', '62']],
    ['is somebody else also where the first one never arrived', false, false, ['62', '61']],
  ])('%s', async (_, isSame, arrives, phones) => {
    const confirm = vi.fn(async () => isSame);
    const { server, line, enter } = await centre(confirm);
    line.arrives = arrives;
    await enter({ phone: '61' });
    line.isBusy = true;
    await enter({ phone: '61' });
    Object.assign(line, { isAnswered: isSame, isBusy: false });
    await enter({ phone: '62' });
    line.isAnswered = true;
    if (!isSame) for (const phone of phones) await enter({ phone });
    expect(server.slice(1).map(({ phone }) => phone)).toEqual(phones);
    expect(confirm).toHaveBeenCalledTimes(1);
  });
});

it('Two of a family with one name and one phone number stay two, also when an answer got lost', async () => {
  const { server, line, enter } = await centre();
  const [parent, child] = [born, '2008-01-01'].map((born) => ({ born, phone: '61' }));
  await enter(parent);
  line.isAnswered = true;
  await enter(child);
  await enter(parent);
  expect(server.slice(1)).toMatchObject([parent, child]);
});

it.each([true, false])(
  'Who is corrected twice, each time after a lost answer, stays one person; in the same form: %s',
  async (isSame) => {
    const { server, line, enter } = await centre(vi.fn(async () => true));
    const form = new RecordForm([]);
    await enter({ phone: '61' }, form);
    await enter({ phone: '62' }, form);
    const corrected = { phone: '62', name: 'Kannan S' };
    if (!isSame) await enter(corrected, form);
    line.isAnswered = true;
    await enter(corrected, isSame ? form : undefined);
    expect(server.slice(1)).toMatchObject([corrected]);
  },
);

it('A couple with one age and one phone number stays two, also when both are entered in one form', async () => {
  const confirm = vi.fn(async () => false);
  const { server, line, enter } = await centre(confirm);
  const form = new RecordForm([]);
  await enter({ phone: '61' }, form);
  line.isAnswered = true;
  await enter({ phone: '61', name: 'Rani' }, form);
  expect(confirm.mock.calls.join()).toMatch(/Kannan was sent.* Is Rani /);
  expect(server.slice(1).map(({ name }) => name)).toEqual(['Kannan', 'Rani']);
});
