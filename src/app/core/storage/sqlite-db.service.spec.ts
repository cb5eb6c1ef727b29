import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { UserSessionService } from '../session/user-session.service';
import { TABLES } from './schema';
import { insertsInto, SqliteDbService } from './sqlite-db.service';

describe('The local database', () => {
  let db: SqliteDbService;
  const logIn = (ulor_username: string) => TestBed.inject(UserSessionService).create({ ulor_username });
  const block = (id: unknown, name: string, district: unknown = 7) => [null, district, id, name];
  const names = async () => (await db.getDataLocalDB('SELECT * FROM ooscBlocks'))?.rows.map((row) => row['block_name']);

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [testEnvironment] });
    db = TestBed.inject(SqliteDbService);
    logIn('teacher-1');
    await db.initDatabase();
  });
  afterEach(() => db.removeDatabase());

  it('has every table, and keeps its rows when it is opened again', async () => {
    await db.replaceRows('ooscBlocks', [block(1, 'North')]);
    await db.initDatabase();
    const tables = await db.getDataLocalDB("SELECT name FROM sqlite_master WHERE type = 'table'");
    expect(tables?.rows.map((row) => row['name'])).toEqual(expect.arrayContaining(Object.keys(TABLES)));
    expect(await names()).toEqual(['North']);
  });

  it('finds an id whether it was written and asked for as a number or as text', async () => {
    await db.bulkInsert(insertsInto('ooscBlocks', [block('12', 'as text'), block(13, 'as number')]));
    expect(await db.checkDataExistsWithCondition('ooscBlocks', 'block_id', 12)).toBe(true);
    expect(await db.checkDataExistsWithConditions('ooscBlocks', 'block_id', 'district_id', '13', '7')).toBe(true);
    expect(await db.getExistData('ooscBlocks', '13', 'block_id')).toMatchObject([{ block_name: 'as number' }]);
    expect(await db.getExistData('ooscBlocks', 99, 'block_id')).toEqual([]);
  });

  it('replaces rows whole or not at all', async () => {
    await db.replaceRows('ooscBlocks', [block(1, 'North', 7), block(2, 'South', 8)]);
    await db.replaceRows('ooscBlocks', [block(3, 'East', 7)], { district_id: 7 });
    expect(await names()).toEqual(['South', 'East']);

    const broken = [block(4, 'West'), ['a value too few']];
    await expect(db.replaceRows('ooscBlocks', broken)).rejects.toThrow();
    expect(await names()).toEqual(['South', 'East']);
  });

  it('gives no result for a statement that fails, and the new key for an insert', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    expect(await db.insert('INSERT INTO ooscBlocks VALUES (?, ?)', [null, 1])).toBeUndefined();
    expect(log).toHaveBeenCalledOnce();
    const inserted = await db.insert('INSERT INTO ooscBlocks VALUES (?, ?, ?, ?)', block(5, 'West'));
    expect(inserted).toMatchObject({ insertId: 1, rowsAffected: 1 });
  });

  it('belongs to a login name: another one starts empty, and the first finds its rows again', async () => {
    await db.replaceRows('ooscBlocks', [block(1, 'North')]);
    db.closeDatabase();
    logIn('teacher-2');
    await db.initDatabase();
    expect(await names()).toEqual([]);

    db.removeDatabase();
    logIn('teacher-1');
    await db.initDatabase();
    expect(await names()).toEqual(['North']);

    db.removeDatabase();
    await db.initDatabase(); // waits for the deletion
    expect(await names()).toEqual([]);
  });

  it('has room for the files of many login names', async () => {
    const logins = Array.from({ length: 6 }, (_, i) => `teacher-${i}`);
    for (const name of logins) {
      logIn(name);
      expect(await db.initDatabase()).toBeDefined();
    }
    for (const name of logins) {
      logIn(name);
      await db.removeDatabase();
    }
  });
});
