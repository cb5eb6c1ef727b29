import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { Code, ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import type { Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { PupilToScreen } from './pupil-list';

/**
 * Sections of other teachers that the server has assigned to this one for screening, and their pupils. They are fetched
 * once after each login, and kept. Undefined when they can't be had.
 */
@Injectable({ providedIn: 'root' })
export class AssignedService {
  private readonly ulorService = inject(UlorService);
  private readonly db = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly session = inject(UserSessionService);
  private readonly network = inject(NetworkService);
  private readonly position = inject(PositionService);
  private readonly fetching = new Turns<string>();

  async classes(): Promise<Row[] | undefined> {
    const [school, user, teacher] = [this.session.school(), this.session.ulor_username(), this.session.teacher_id()];
    const rows = await this.rows('OtherClasslist', { SchlD: school }, async () => {
      const day = today('dd-MM-yyyy');
      return assigned(await this.ulorService.getOtherClassList(teacher))?.map(({ ClassId, Section }) => [
        ...[null, school, ClassId, Section, classLabel(ClassId), user],
        ...[0, 0, 0, 0, 0, 0, day, 0, 0],
      ]);
    });
    if (!rows) this.network.isThere(); // tells when there is none
    return rows;
  }

  pupils(schoolid: Code, classId: Code, section: Code): Promise<PupilToScreen[] | undefined> {
    const [user, teacher, udise] = [this.session.ulor_username(), this.session.teacher_id(), this.session.udise_code()];
    const school = `SCH#${schoolid}`;
    return this.rows('OtherStudent', { Stud_ClsID: classId, SECTION: section, ATT_EPK: school }, async () => {
      this.position.current({ isExtra: true }); // nobody waits for it
      return assigned(await this.ulorService.getOtherClassStudentList(teacher, classId, section))?.map((row) => [
        ...[null, row.StudName, '', row.Gender === 'Female' ? 2 : 1, row.MobileNumber, row.UniqueId],
        ...[user, classId, school, `STU#${today()}#1#${row.unique_id_no}`, 1, 2, section],
        ...[this.position.last?.latitude ?? '', this.position.last?.longitude ?? '', udise, row.StudId],
      ]);
    });
  }

  /** Those of the table, once this login has asked for them. */
  private async rows<T = Row>(
    table: Table,
    where: Record<string, Code>,
    ask: () => Promise<unknown[][] | undefined>,
  ): Promise<T[] | undefined> {
    const columns = Object.keys(where).map((column) => `${column} = ?`);
    const sql = `SELECT * FROM ${table} WHERE ${columns.join(' AND ')}`;
    const kept = async () => (await this.db.getDataLocalDB(sql, Object.values(where)))?.rows as T[] | undefined;
    const fetch = async () => {
      const rows = this.network.isOnline() && (await ask());
      if (!rows) return false;
      await this.db.replaceRows(table, rows, where);
      return true;
    };
    const name = [table, ...Object.values(where)].join('-');
    const areThere = await this.fetching.take(name, () =>
      this.ownLists.have(name, async () => !!(await kept())?.length, fetch),
    );
    return areThere ? kept() : undefined;
  }
}

/** A refusal means that there are none. */
const assigned = <T>(answer?: ResponseEnvelope<T[]>): T[] | undefined => answer && rowsOf(answer);
