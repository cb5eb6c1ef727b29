import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import type { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { checkupBody, CheckupPupil, CheckupTables, keyOf } from './checkup-records';

export type CheckupTable = keyof CheckupTables;

/** What `savedstudents` says of a checkup. */
const SENT = 1;
const ON_DEVICE = 3;

const STORED = 'General Checkup Stored Successfully...!';
const NO_NETWORK = 'Internet not available, Cross check your internet connectivity and try again';

/** Checkups stay on the device; the last page sends them, all three parts at once. */
@Injectable({ providedIn: 'root' })
export class CheckupsService {
  private readonly db = inject(SqliteDbService);
  private readonly ulorService = inject(UlorService);
  private readonly network = inject(NetworkService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);

  /** What is stored of a pupil, in the order in which it was stored. Rejects when that can't be read. */
  async read<Table extends CheckupTable>(table: Table, pupil: CheckupPupil): Promise<CheckupTables[Table][]> {
    const key = keyOf(pupil);
    const condition = Object.keys(key).map((column) => `${column} = ?`);
    const sql = `SELECT * FROM ${table} WHERE ${condition.join(' AND ')} ORDER BY 1`;
    const outcome = await this.db.getDataLocalDB(sql, Object.values(key));
    if (!outcome) throw new Error(`The table ${table} can't be read`);
    return outcome.rows as CheckupTables[Table][];
  }

  /** Puts the rows in the place of the pupil's earlier ones; rejects when that fails. */
  store<Table extends CheckupTable>(
    table: Table,
    pupil: CheckupPupil,
    rows: readonly CheckupTables[Table][],
  ): Promise<void> {
    const key = keyOf(pupil);
    const inserts = rows.map((row) => insertOf(table, { ...key, ...row, status: 1 }));
    return this.db.bulkInsert([...replacementOf(table, [], key), ...inserts]);
  }

  /**
   * Sends a pupil's checkup and says what became of it; `isNew` when its last part was stored just now. True when the
   * page has nothing left to do: the server has the checkup, or it waits on the device for the network.
   */
  async send(pupil: CheckupPupil, day: string, isNew: boolean): Promise<boolean> {
    const [eyes, [bmi], [general]] = await Promise.all([
      this.read('eyescreening', pupil),
      this.read('bmi', pupil),
      this.read('general', pupil),
    ]);
    const missing = !eyes.length ? 'Eye Screening' : !bmi && 'BMI';
    if (missing) {
      const stored = isNew ? `${STORED} ` : '';
      this.alertService.warning(`${stored}${missing} is missing: fill it in first, then send all together.`, 5000);
      return false;
    }
    if (!this.network.isOnline()) {
      if (isNew) this.alertService.warning(`${STORED} ${NO_NETWORK}`, 5000);
      else this.alertService.error(NO_NETWORK);
      const isNoted = await this.db.checkDataExistsWithCondition('savedstudents', 'StudId', pupil.studentid);
      if (!isNoted) await this.note(pupil, day, ON_DEVICE);
      return true;
    }
    if (isNew) this.alertService.success(STORED);
    const body = checkupBody(pupil, day, this.session.ulor_username(), { eyes, bmi, general });
    const answer = await this.ulorService.saveAllHealth(body);
    if (!answer?.dataStatus) {
      this.alertService.refused(answer);
      return false;
    }
    await this.note(pupil, day, SENT);
    this.alertService.success('Data Saved Successfully');
    return true;
  }

  private note({ studentid, schoolid, class: classId, section }: CheckupPupil, day: string, status: number) {
    const row = [null, studentid, day, '', '', '', schoolid, classId, section, '', '', '', status];
    return this.db.insert(`INSERT INTO savedstudents VALUES (${row.map(() => '?').join(', ')})`, row);
  }
}

const insertOf = (table: CheckupTable, row: Row): Statement => [
  `INSERT INTO ${table} (${Object.keys(row).join(', ')}) VALUES (${Object.keys(row)
    .map(() => '?')
    .join(', ')})`,
  Object.values(row),
];
