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
    ['is the same person by the birthday', '1985-03-05', undefined, ['62']],
    ['is the same one by the age if the user says so', 41, true, ['62']],
    ['is somebody else if not', 41, false, ['61', '62']],
  ])('%s', async (_, born, saysSame, phones) => {
    const confirm = vi.fn(async () => !!saysSame);
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: AlertService, useValue: { confirm } }] });
    TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1' });
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: false });
    const server: Row[] = [{ id: 1, name: 'Kannan', born, phone: '60' }];
    let [isAnswered, isBusy] = [false, false];
    const people: People = {
      ...{ key: 'learners', id: 'id', school: 'school', name: 'name', phone: 'phone', age: 'born' },
      isAge: saysSame !== undefined,
      listed: async () => (isBusy ? [] : structuredClone(server)),
      post: async (record) => {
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
    [isAnswered, isBusy] = [true, false];
    await enter('62');
    expect(server.slice(1).map(({ phone }) => phone)).toEqual(phones);
    expect(confirm).toHaveBeenCalledTimes(saysSame === undefined ? 0 : 1);
  });
});
