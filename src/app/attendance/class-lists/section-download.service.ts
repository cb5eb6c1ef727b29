import { inject, Injectable } from '@angular/core';
import type { AttendanceMark } from '../../core/api/attendance';
import { AwsService } from '../../core/api/aws.service';
import { PositionService } from '../../core/device/position.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { AttendanceStoreService, partsOf } from '../../core/school/attendance-store.service';
import { pupilValues } from '../../core/school/roster';
import { UserSessionService } from '../../core/session/user-session.service';
import { Table } from '../../core/storage/schema';
import { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { dayText, today } from '../../core/ui/day';
import { ClassSectionsService } from './class-sections.service';

const NOWHERE = { latitude: '', longitude: '' };

/** The pupils of a section, and the marks that their class has today. */
@Injectable({ providedIn: 'root' })
export class SectionDownloadService {
  private readonly aws = inject(AwsService);
  private readonly store = inject(AttendanceStoreService);
  private readonly sections = inject(ClassSectionsService);
  private readonly session = inject(UserSessionService);
  private readonly positions = inject(PositionService);
  private readonly sqliteDB = inject(SqliteDbService);

  /** Gives the number of pupils; undefined when they could not be fetched, and then nothing has changed. */
  async load(classId: Code, section: string): Promise<number | undefined> {
    const day = today();
    const pupils = await this.aws.getStudentList(4, this.session.school(), classId, section);
    if (!Array.isArray(pupils)) return undefined;
    await this.keepPupils(pupils, classId, section, day);
    const marks = pupils.length ? await this.store.marks(classId, day) : undefined;
    if (marks) await this.keepMarks(marks, classId, day);
    return pupils.length;
  }

  private keepPupils(pupils: readonly Row[], classId: Code, section: string, day: string): Promise<void> {
    const { session } = this;
    const login = { school: session.school(), username: session.ulor_username(), udise: session.udise_code(), day };
    const rows = pupils.map((pupil) => {
      const row = { ...pupil, user_id: '', class_studying_id: classId, class_section: section };
      return pupilValues(row, login, this.positions.last ?? NOWHERE);
    });
    const statements = replacementOf('Student', rows, { Stud_ClsID: classId, SECTION: section });
    if (pupils.length) statements.push(...this.tables().map((table) => this.asLoaded(table, classId, section, day)));
    else
      for (const table of ['StudentAttendance', 'SmcStudentAttendance'] as const)
        statements.push(...replacementOf(table, [], { Class: classId, Section: section }));
    return this.sqliteDB.bulkInsert(statements);
  }

  private tables = (): Table[] => [this.sections.table(), 'smcAllClasslist'];

  /** The date stands for the whole class: sections that were loaded on an earlier day lose theirs. */
  private asLoaded(table: Table, classId: Code, section: string, day: string): Statement {
    const date = dayText(day);
    return [
      `UPDATE ${table} SET SyncDate = Sectn = ? OR (SyncDate = 1 AND date = ?), SyncClassDate = 1, date = ?
       WHERE ClsID = ? AND UserName = ?`,
      [section, date, date, classId, this.session.ulor_username()],
    ];
  }

  private async keepMarks(marks: readonly AttendanceMark[], classId: Code, day: string) {
    const known = await this.sqliteDB.getDataLocalDB('SELECT DISTINCT SECTION FROM Student WHERE Stud_ClsID = ?', [
      classId,
    ]);
    const sections = (known?.rows ?? []).map((row) => row['SECTION']);
    const ofFamily = (family: string) => marks.filter((mark) => partsOf(mark).family === family);
    const valuesOf = (mark: AttendanceMark, status: string) => [
      ...[null, status, dayText(day), 0, mark.EUser, partsOf(mark).person, mark.CLASS, mark.SECTION],
    ];
    const regular = ofFamily('STU');
    const smc = ofFamily('SMC');
    const statements = [
      ...replacementOf(
        'StudentAttendance',
        regular.map((mark) => valuesOf(mark, mark.PRST_ABST)),
        { Class: classId },
      ),
      ...replacementOf(
        'SmcStudentAttendance',
        smc.map((mark) => [...valuesOf(mark, String(mark.PRST_ABST).split('#')[0]), mark.PRST_ABST]),
        { Class: classId },
      ),
    ];
    for (const section of sections) {
      const own = regular.filter((mark) => sameCode(mark.SECTION, section));
      const count = (code: string) => own.filter((mark) => sameCode(mark.PRST_ABST, code)).length;
      if (own.length) statements.push(this.asMarked(this.sections.table(), classId, section, count('1'), count('2')));
      if (smc.some((mark) => sameCode(mark.SECTION, section)))
        statements.push(this.asMarked('smcAllClasslist', classId, section, 0, 0));
    }
    await this.sqliteDB.bulkInsert(statements);
  }

  private asMarked(table: Table, classId: Code, section: Code, present: number, absent: number): Statement {
    return [
      `UPDATE ${table} SET Sync = 1, SyncClass = 1, present = ?, absent = ?
       WHERE ClsID = ? AND Sectn = ? AND UserName = ?`,
      [present, absent, classId, section, this.session.ulor_username()],
    ];
  }
}
