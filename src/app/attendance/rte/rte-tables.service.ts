import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { AttendanceMark } from '../../core/api/attendance';
import { Position } from '../../core/device/position.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';
import { newSection } from '../../core/school/roster';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { columnsOf } from '../../core/storage/schema';
import { Statement } from '../../core/storage/sql-engine';
import { insertsInto, replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { dayText, today } from '../../core/ui/day';
import { inOrder, markKey, marksFromStore, onePerPupil, PRESENT, presence, RteSection } from './rte-marks';

/** In the column `IsSync` of a mark. */
const WAITING = 0;
const SENT = 1;
/** Its day passed before it was sent, and the user knows. */
const MISSED = 2;

export interface MissedDay {
  day: string;
  count: number;
}

/**
 * The pupils with free places and their marks, as the device keeps them. Days are given as `today()` gives them; a
 * section is known by its class and name.
 */
@Injectable({ providedIn: 'root' })
export class RteTablesService {
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly session = inject(UserSessionService);
  /** Tells that the sections have changed. */
  readonly changed = new Subject<void>();
  /** What reads and then writes takes turns: nothing comes in between. */
  private readonly turns = new Turns<'tables'>();

  sections(): Promise<Row[]> {
    return this.sqliteDB.getExistData('rteAllClasslist', this.session.ulor_username(), 'UserName');
  }

  /** Whether the store has the section's marks of the day. */
  async hasArrived({ ClsID, Sectn }: RteSection, day: string): Promise<boolean> {
    const sections = await this.sections();
    return sections.some((row) => sameCode(row['ClsID'], ClsID) && sameCode(row['Sectn'], Sectn) && isSent(row, day));
  }

  /** With the marks to begin with: those that the store has of some pupils on that day; everybody else is present. */
  async pupils({ ClsID, Sectn }: Row, day: string): Promise<Row[]> {
    const rows = await this.rows('SELECT * FROM rteStudent WHERE Stud_ClsID = ? AND SECTION = ?', [ClsID, Sectn]);
    return onePerPupil(rows).map((row) => ({
      ...row,
      PRST_ABST: row['ATT_ESK'] === markKey(day, 1, row['UNIQUEID']) ? row['PRST_ABST'] : PRESENT,
    }));
  }

  /** The pupils that have a mark of the day, with it. */
  async markedPupils({ ClsID, Sectn }: Row, day: string): Promise<Row[]> {
    const sql = `SELECT pupil.*, mark.AttendanceStatus, mark.IsSync = ${SENT} AS isSent
      FROM rteStudentAttendance mark JOIN rteStudent pupil ON pupil.UNIQUEID = mark.Stud_UNIQUEID
      WHERE pupil.Stud_ClsID = ? AND pupil.SECTION = ? AND mark.Class = ? AND mark.Section = ? AND AttendanceDate = ?
      ORDER BY mark.Id`;
    return onePerPupil(await this.rows(sql, [ClsID, Sectn, ClsID, Sectn, dayText(day)]));
  }

  /** Keeps the working codes of the pupils as their marks. False when the section has marks of the day already. */
  keepMarks(section: RteSection, pupils: readonly Row[], day: string): Promise<boolean> {
    return this.inTurn(async () => {
      if ((await this.markedPupils(section, day)).length) return false;
      const user = this.session.ulor_username();
      const rows = pupils.map((pupil) => markRow(section, day, WAITING, pupil['PRST_ABST'], user, pupil['UNIQUEID']));
      await this.sqliteDB.bulkInsert([...insertsInto('rteStudentAttendance', rows), this.asUnsent(section)]);
      return true;
    });
  }

  /** With the status that the store has. */
  async markArrived({ ClsID, Sectn }: RteSection, pupil: Code, status: Code, day: string) {
    await this.sqliteDB.update(
      `UPDATE rteStudentAttendance SET IsSync = ${SENT}, AttendanceStatus = ?
       WHERE Class = ? AND Section = ? AND AttendanceDate = ? AND Stud_UNIQUEID = ?`,
      [status, ClsID, Sectn, dayText(day), pupil],
    );
  }

  sectionArrived(section: RteSection, marks: readonly Row[], day: string): Promise<void> {
    return this.inTurn(async () => {
      await this.sqliteDB.bulkInsert([this.asSent(section, presence(marks), day)]);
      this.changed.next();
    });
  }

  /** Marks that were not sent on their day, and never will be. Each is told of once. */
  async missed({ ClsID, Sectn }: RteSection): Promise<MissedDay[]> {
    const where = `WHERE Class = ? AND Section = ? AND IsSync = ${WAITING} AND AttendanceDate <> ?`;
    const values = [ClsID, Sectn, today('dd-MM-yyyy')];
    const days = await this.rows(
      `SELECT AttendanceDate AS day, count(DISTINCT Stud_UNIQUEID) AS count FROM rteStudentAttendance ${where}
       GROUP BY AttendanceDate ORDER BY min(Id)`,
      values,
    );
    if (days.length) await this.sqliteDB.update(`UPDATE rteStudentAttendance SET IsSync = ${MISSED} ${where}`, values);
    return days as MissedDay[];
  }

  /**
   * Puts a fresh list of the school's pupils in the place of the old one. What was sent today still counts as sent. Whom
   * the list lacks stays as long as today's mark has to go out.
   */
  replacePupils(pupils: readonly Row[], position: Position | undefined, day: string): Promise<void> {
    return this.inTurn(async () => {
      const school = this.session.school();
      const username = this.session.ulor_username();
      const sent = (await this.sections()).filter((section) => isSent(section, day));
      const unlisted = await this.unlisted(pupils, day);
      const places = [
        ...pupils.map(({ Cls, Section }) => [Cls, Section]),
        ...unlisted.map(({ Stud_ClsID, SECTION }) => [Stud_ClsID, SECTION]),
      ];
      const sectionRows = [...new Map(places.map((place) => [place.join(' '), place])).values()].map(([Cls, Section]) =>
        newSection({ school, username, day: dayText(day) }, Cls, Section, classLabel(Cls)),
      );
      const pupilRows = pupils.map((row) => [
        null,
        row['Name'],
        '',
        row['Gender'],
        row['MblNmbr'],
        row['ULOR_ID'],
        username,
        row['Cls'],
        `SCH#${school}`,
        markKey(day, 1, row['ULOR_ID']),
        1, // present
        row['Section'],
        position?.latitude ?? '',
        position?.longitude ?? '',
        this.session.udise_code(),
      ]);
      await this.sqliteDB.bulkInsert([
        ...replacementOf('rteAllClasslist', sectionRows),
        ...replacementOf('rteStudent', pupilRows),
        ...insertsInto(
          'rteStudent',
          unlisted.map((row) => [null, ...columnsOf('rteStudent').map((column) => row[column])]),
        ),
        ...sent.map((section) => this.asSent(section, section, day)),
        // Of sections that are listed no more. Should they come back, the store tells their marks.
        [
          `DELETE FROM rteStudentAttendance WHERE IsSync = ${SENT} AND NOT EXISTS
           (SELECT 1 FROM rteAllClasslist WHERE ClsID = Class AND Sectn = Section)`,
          [],
        ],
      ]);
      this.changed.next();
    });
  }

  /**
   * Takes over what the store has of the classes that it was asked for. A section of which it lacks a pupil is open, with
   * the marks that are there filled in. Sections whose marks still have to go out from here keep their own.
   */
  takeOver(classes: readonly Code[], stored: readonly AttendanceMark[], day: string): Promise<void> {
    return this.inTurn(async () => {
      const username = this.session.ulor_username();
      const statements: Statement[] = classes.map((classId) => [
        'UPDATE rteAllClasslist SET SyncDate = 1, SyncClassDate = 1 WHERE UserName = ? AND ClsID = ?',
        [username, classId],
      ]);
      for (const section of await this.sections()) {
        const theirs = marksFromStore(stored, section);
        if (!theirs.length) continue;
        const own = await this.marks(section, day);
        if (own.length && !isSent(section, day)) continue;
        const byPupil = new Map([...own, ...theirs].map((mark) => [String(mark['Stud_UNIQUEID']), mark]));
        const marks = [...byPupil.values()];
        const listed = inOrder(await this.pupils(section, day)).list;
        const isComplete = listed.every(({ UNIQUEID }) => byPupil.has(String(UNIQUEID)));
        const rows = marks.map((mark) =>
          markRow(section, day, SENT, mark['AttendanceStatus'], mark['UserName'], mark['Stud_UNIQUEID']),
        );
        const place = { Class: section['ClsID'], Section: section['Sectn'], AttendanceDate: dayText(day) };
        statements.push(
          ...replacementOf('rteStudentAttendance', isComplete ? rows : [], place),
          ...(isComplete
            ? [this.asSent(section, presence(marks), day)]
            : [this.asUnsent(section), ...marks.map((mark) => beginWith(mark, day))]),
        );
      }
      await this.sqliteDB.bulkInsert(statements);
      this.changed.next();
    });
  }

  /** Who has a mark of the day that still has to go out, but doesn't stand in the list where it was taken. */
  private async unlisted(list: readonly Row[], day: string): Promise<Row[]> {
    const open = (await this.sections()).filter((section) => !isSent(section, day));
    const marked = await Promise.all(open.map((section) => this.markedPupils(section, day)));
    const placeOf = (...codes: Code[]) => codes.join(' ');
    const places = new Set(list.map(({ ULOR_ID, Cls, Section }) => placeOf(ULOR_ID, Cls, Section)));
    return marked
      .flat()
      .filter(({ UNIQUEID, Stud_ClsID, SECTION }) => !places.has(placeOf(UNIQUEID, Stud_ClsID, SECTION)));
  }

  private inTurn<T>(task: () => Promise<T>): Promise<T> {
    return this.turns.take('tables', task);
  }

  private async rows(sql: string, values: readonly unknown[]): Promise<Row[]> {
    return (await this.sqliteDB.getDataLocalDB(sql, values))?.rows ?? [];
  }

  private marks({ ClsID, Sectn }: Row, day: string): Promise<Row[]> {
    const sql = 'SELECT * FROM rteStudentAttendance WHERE Class = ? AND Section = ? AND AttendanceDate = ? ORDER BY Id';
    return this.rows(sql, [ClsID, Sectn, dayText(day)]);
  }

  /** The store may have had marks of pupils who are no longer in the section. */
  private asUnsent({ ClsID, Sectn }: Row): Statement {
    return [
      'UPDATE rteAllClasslist SET Sync = 0, SyncClass = 0 WHERE UserName = ? AND ClsID = ? AND Sectn = ?',
      [this.session.ulor_username(), ClsID, Sectn],
    ];
  }

  private asSent({ ClsID, Sectn }: Row, { present, absent }: Row, day: string): Statement {
    return [
      `UPDATE rteAllClasslist SET Sync = 1, SyncClass = 1, present = ?, absent = ?, date = ?
       WHERE UserName = ? AND ClsID = ? AND Sectn = ?`,
      [present, absent, dayText(day), this.session.ulor_username(), ClsID, Sectn],
    ];
  }
}

/** What `hasArrived` says, for a row of the section table. */
export const isSent = (section: Row, day: string) => sameCode(section['Sync'], 1) && section['date'] === dayText(day);

const beginWith = ({ AttendanceStatus, Stud_UNIQUEID }: Row, day: string): Statement => [
  'UPDATE rteStudent SET PRST_ABST = ?, ATT_ESK = ? WHERE UNIQUEID = ?',
  [AttendanceStatus, markKey(day, 1, Stud_UNIQUEID), Stud_UNIQUEID],
];

const markRow = ({ ClsID, Sectn }: Row, day: string, state: number, status: Code, user: Code, pupil: Code) => [
  null,
  status,
  dayText(day),
  state,
  user,
  pupil,
  ClsID,
  Sectn,
];
