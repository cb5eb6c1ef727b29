import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { AlertService } from '../../core/feedback/alert.service';
import { Row } from '../../core/http/envelope';
import { RecordForm } from '../../core/questions/record-form';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { People, PeopleService } from './people.service';

describe('Somebody whose answer got lost, entered anew with another phone number,', () => {
  it.each([
    ['is the same person if the user says so', true, true, ['62']],
    ['is somebody else if not', false, true, ['61', '62']],
    ['is somebody else also where the first one never arrived', false, false, ['62', '61']],
  ])('%s', async (_, isSame, arrives, phones) => {
    const confirm = vi.fn(async () => isSame);
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: AlertService, useValue: { confirm } }] });
    TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1' });
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: false });
    const born = '1986-01-01';
    const server: Row[] = [{ id: 1, name: 'Kannan', born, phone: '60' }];
    let [isAnswered, isBusy] = [false, false];
    const people: People = {
      ...{ key: 'learners', id: 'id', school: 'school', name: 'name', phone: 'phone', age: 'born' },
      listed: async () => (isBusy ? [] : structuredClone(server)),
      post: async (record) => {
        if (!arrives && !isAnswered) return undefined;
        if (record['id']) server[record['id'] - 1] = record;
        else server.push({ ...record, id: server.length + 1 });
        return isAnswered ? { dataStatus: true } : undefined;
      },
    };
    const enter = (phone: string) =>
      TestBed.inject(PeopleService).add(people, new RecordForm([]), { name: 'Kannan', born, phone });
    await enter('61');
    isBusy = true;
    await enter('61');
    [isAnswered, isBusy] = [isSame, false];
    await enter('62');
    isAnswered = true;
    if (!isSame) for (const phone of ['62', '61']) await enter(phone);
    expect(server.slice(1).map(({ phone }) => phone)).toEqual(phones);
    expect(confirm).toHaveBeenCalledTimes(1);
  });
});
