import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { Code, ResponseEnvelope, Row } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import type { Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';

/**
 * Sections of other teachers that the server has assigned to this one for screening, and their pupils. They are fetched
 * once and kept. Undefined when they can't be had.
 */
@Injectable({ providedIn: 'root' })
export class AssignedService {
  private readonly ulorService = inject(UlorService);
  private readonly db = inject(SqliteDbService);
  private readonly session = inject(UserSessionService);
  private readonly network = inject(NetworkService);
  private readonly position = inject(PositionService);
  private readonly fetching = new Turns<string>();

  classes(): Promise<Row[] | undefined> {
    return this.fetching.take('classes', async () => {
      const [school, user, teacher] = [this.session.school(), this.session.ulor_username(), this.session.teacher_id()];
      const kept = () => this.kept('OtherClasslist', 'SchlD = ?', [school]);
      const rows = await kept();
      if (!rows || rows.length) return rows;
      if (!this.network.isThere()) return undefined;
      const assigned = rowsOf(await this.ulorService.getOtherClassList(teacher));
      if (!assigned?.length) return assigned;
      const day = today('dd-MM-yyyy');
      await this.db.replaceRows(
        'OtherClasslist',
        assigned.map(({ ClassId, Section }) => [
          ...[null, school, ClassId, Section, classLabel(ClassId), user],
          ...[0, 0, 0, 0, 0, 0, day, 0, 0],
        ]),
      );
      return kept();
    });
  }

  pupils(schoolid: Code, classId: Code, section: Code): Promise<Row[] | undefined> {
    return this.fetching.take(`${classId}-${section}`, async () => {
      const [user, teacher, udise] = [
        this.session.ulor_username(),
        this.session.teacher_id(),
        this.session.udise_code(),
      ];
      const kept = () => this.kept('OtherStudent', 'Stud_ClsID = ? AND SECTION = ?', [classId, section]);
      const rows = await kept();
      if (!rows || rows.length) return rows;
      this.position.current({ isExtra: true }); // nobody waits for it
      const assigned = rowsOf(await this.ulorService.getOtherClassStudentList(teacher, classId, section));
      if (!assigned?.length) return assigned;
      await this.db.replaceRows(
        'OtherStudent',
        assigned.map((row) => [
          ...[null, row['StudName'], '', row['Gender'] === 'Female' ? 2 : 1, row['MobileNumber'], row['UniqueId']],
          ...[user, classId, `SCH#${schoolid}`, `STU#${today()}#1#${row['unique_id_no']}`, 1, 2, section],
          ...[this.position.last?.latitude ?? '', this.position.last?.longitude ?? '', udise, row['StudId']],
        ]),
        { Stud_ClsID: classId, SECTION: section },
      );
      return kept();
    });
  }

  private async kept(table: Table, where: string, values: readonly Code[]): Promise<Row[] | undefined> {
    return (await this.db.getDataLocalDB(`SELECT * FROM ${table} WHERE ${where}`, values))?.rows;
  }
}

/** A refusal means that there are none. */
const rowsOf = (answer?: ResponseEnvelope<Row[]>) => answer && ((answer.dataStatus && answer.result) || []);
