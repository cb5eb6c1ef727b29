import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { DataService } from '../../core/http/data.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PlacesService } from './places.service';

describe('Places', () => {
  let db: SqliteDbService;
  let places: PlacesService;
  let online: boolean;
  let files: Record<string, unknown>;
  let fetched: string[];

  const names = (options?: readonly { label: string }[]) => options?.map(({ label }) => label);

  beforeEach(async () => {
    online = true;
    fetched = [];
    files = {
      'osc_detail_master_country.json': {
        country: [{ id: 7, country_code: 1083, country_name: 'Island' }],
        state: [
          { id: 2, state_code: 127, state_name: 'amaravel' },
          { id: 1, state_code: 124, state_name: 'Verenia' },
        ],
        district: [{ disid: 3, district_name: 'Marutham', district_name_tamil: 'மருதம்' }],
      },
      'osc_detail_master_habitation.json': {
        block: [
          { district_id: 1, blkid: '12', block_name: 'kunnam' },
          { district_id: '1', blkid: 11, block_name: 'Thenmalai' },
          { district_id: 2, blkid: 21, block_name: 'Mullai' },
        ],
        localbodycode: [{ BlkId: 11, LoclBodyCode: '110', Name: 'Puthur' }],
      },
    };
    const getRecord = async (address: string) => {
      const name = address.split('/').at(-1)!;
      fetched.push(name);
      return files[name];
    };
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        { provide: DataService, useValue: { getRecord } },
        { provide: UlorService, useValue: {} },
        { provide: NetworkService, useValue: { isOnline: () => online } },
      ],
    });
    TestBed.inject(UserSessionService).create({ ulor_username: 'surveyor' });
    db = TestBed.inject(SqliteDbService);
    await db.initDatabase();
    places = TestBed.inject(PlacesService);
  });
  afterEach(() => db.removeDatabase());

  it('are fetched once for all three tables, and again when one of them is empty', async () => {
    const lists = await Promise.all([places.countries(), places.states(), places.districts()]);
    expect(lists).toEqual([
      [{ label: 'Island', value: 7 }],
      [
        { label: 'Verenia', value: 1 },
        { label: 'amaravel', value: 2 },
      ],
      [{ label: 'Marutham', value: 3 }],
    ]);
    await places.fillMasters();
    expect(fetched).toHaveLength(1);

    // Another login asks again; what was kept serves while nobody answers.
    await TestBed.inject(KeyValueStoreService).clear({ keepUnsent: true });
    const file = files['osc_detail_master_country.json'];
    delete files['osc_detail_master_country.json'];
    expect(names(await places.countries())).toEqual(['Island']);
    files['osc_detail_master_country.json'] = file;
    await places.fillMasters();
    expect(fetched).toHaveLength(3);

    await db.getDataLocalDB('DELETE FROM allStateDetails');
    files['osc_detail_master_country.json'] = { state: [], district: [{ disid: 4, district_name: 'Neithal' }] };
    await places.fillMasters();
    expect(fetched).toHaveLength(4);
    expect(names(await places.districts())).toEqual(['Neithal']);
    expect(names(await places.countries())).toEqual(['Island']);
    expect(await places.states()).toBeUndefined();
  });

  it('are blocks of the district asked for; the filled table serves every district', async () => {
    online = false;
    expect(await places.blocks(1)).toBeUndefined();
    expect(fetched).toEqual([]);

    online = true;
    const [own, other] = await Promise.all([places.blocks('1'), places.blocks(2)]);
    expect(own).toEqual([
      { label: 'Thenmalai', value: 11 },
      { label: 'kunnam', value: 12 },
    ]);
    expect(names(other)).toEqual(['Mullai']);
    online = false;
    expect(await places.blocks(9)).toEqual([]);
    expect(fetched).toHaveLength(1);
  });

  it('have "Other" among the local bodies', async () => {
    expect(names(await places.localBodies('11'))).toEqual(['Other', 'Puthur']);
    delete files['osc_detail_master_habitation.json'];
    expect(await places.localBodies(11)).toBeUndefined();
  });
});
