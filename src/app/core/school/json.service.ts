import { inject, Injectable } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { UlorService } from '../api/ulor.service';
import { AlertService } from '../feedback/alert.service';
import { patiently } from '../feedback/patiently';
import { DataService } from '../http/data.service';
import { Code, Row, sameCode } from '../http/envelope';
import { oneAtATime } from '../session/one-at-a-time';
import { UserSessionService } from '../session/user-session.service';
import { AppEnvironment } from '../settings/app-environment';
import { OwnListsService } from '../storage/own-lists.service';
import { replacementOf, SqliteDbService } from '../storage/sqlite-db.service';
import { today } from '../ui/day';
import { ViewerService } from '../viewers/viewer.service';
import { ownRoster, rosterOf, rosterTables } from './roster';

/** For the roster (ms): whoever waits for it can try again then. */
const PATIENCE = 30_000;

/** Fills the local class, pupil and staff tables, and helps pages with their lists and forms. */
@Injectable({ providedIn: 'root' })
export class JsonService {
  private readonly ulorService = inject(UlorService);
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly alertService = inject(AlertService);
  private readonly viewer = inject(ViewerService);

  /**
   * Fetches the school's roster. False when a file is missing, "stranger" when the teacher isn't in it: the tables keep what
   * they have.
   */
  readonly onClassStudentStaffList = oneAtATime(() => this.loadRoster());

  /** Fills the tables first, once after each login. False when they are empty and can't be filled. */
  listsAreThere(): Promise<boolean> {
    const isKept = () => this.sqliteDB.checkDataExists('schoolteacherlist');
    const fetch = async () => {
      const outcome = await this.onClassStudentStaffList();
      if (outcome === 'stranger') await this.forgetClasses();
      return !!outcome;
    };
    return patiently(this.ownLists.have('roster', isKept, fetch), false, PATIENCE);
  }

  /** Those of an earlier login, which the teacher has no more. */
  private forgetClasses(): Promise<void> {
    const tables = ['Classlist', 'Student'] as const;
    return this.sqliteDB.bulkInsert(tables.flatMap((table) => replacementOf(table, [])));
  }

  /** The school's two files and that of the app's version; undefined when one is missing. */
  requestDataFromMultipleSources(school: Code) {
    return this.ulorService.requestDataFromMultipleSources(school);
  }

  private async loadRoster(): Promise<boolean | 'stranger'> {
    const { session } = this;
    const isSchool = session.isSchoolLogin();
    const teacher = session.teacher_id();
    const login = {
      school: session.school(),
      username: session.ulor_username(),
      udise: session.udise_code(),
      day: today(),
    };
    const files = await this.requestDataFromMultipleSources(login.school);
    const whole = files && rosterOf(files[0], files[1]);
    if (!whole) return false;
    const roster = isSchool ? whole : ownRoster(whole, teacher);
    if (!roster) {
      this.alertService.warning('No Class List For this Teacher');
      return 'stranger';
    }

    const tables = rosterTables(roster, isSchool ? ['AllClasslist', 'smcAllClasslist'] : ['Classlist'], login);
    try {
      await this.sqliteDB.bulkInsert(tables.flatMap(([table, rows]) => replacementOf(table, rows)));
      for (const [table] of tables) this.sqliteDB.onLocalList(table);
      for (const list of ['roster', 'sections']) await this.ownLists.hasCome(list);
      return true;
    } catch (error) {
      console.error('The roster could not be stored', error);
      return false;
    }
  }

  /** The reading campaign's note and lists. */
  LumeroDraskelMessage() {
    return this.data.getFile(`${this.environment.dataCdnUrl}lumaro_drasskol_test.json`);
  }

  /** For `sort`. Letter case doesn't count; a row without the field keeps its place. */
  compareValues(field: string, order: 'asc' | 'desc' = 'asc') {
    const valueOf = (row: Row) => (typeof row[field] === 'string' ? row[field].toUpperCase() : row[field]);
    return (a: Row, b: Row): number => {
      if (!Object.hasOwn(a, field) || !Object.hasOwn(b, field)) return 0;
      const [first, second] = order === 'asc' ? [a, b] : [b, a];
      return Number(valueOf(first) > valueOf(second)) - Number(valueOf(first) < valueOf(second));
    };
  }

  /** One row for each combination of the fields' values: the last one, where the first one stood. */
  unique<T extends Row>(rows: readonly T[], fields: readonly string[]): T[] {
    return [...new Map(rows.map((row) => [fields.map((field) => row[field]).join('|'), row])).values()];
  }

  /** Makes every field show what is wrong with it. */
  validateAllFormFields(form: AbstractControl) {
    form.markAllAsTouched();
  }

  /** Opens a stored document: kind 1 is a picture, any other a PDF. */
  onView(kind: Code, _id: Code, address: string) {
    return sameCode(kind, 1) ? this.viewer.image(address, false) : this.viewer.commonPdf(address);
  }
}
