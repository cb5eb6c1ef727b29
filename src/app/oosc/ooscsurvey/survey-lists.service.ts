import { inject, Injectable } from '@angular/core';
import { OoscBlock, OoscSchool, OoscStudentRow, SurveyedPupil } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { columnsOf, Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { SavedSinceService } from '../saved-since.service';
import { Fetched } from './device-list';

/** The pupils of a school who were out of school in a year. */
export interface SchoolYear {
  school: Code;
  year: string;
}

/** Blocks, their schools and the schools' pupils: asked from the server, and kept in the local tables. */
@Injectable({ providedIn: 'root' })
export class SurveyListsService {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly session = inject(UserSessionService);
  private readonly savedSince = inject(SavedSinceService);

  keptBlocks = () => this.kept<OoscBlock>('ooscBlocks', { district_id: this.session.district_id() });
  keptSchools = (block_id: Code) => this.kept<OoscSchool>('ooscSchools', { block_id });
  keptPupils = ({ school, year }: SchoolYear) =>
    this.kept<OoscStudentRow>('ooscStudentsDetail', { school_id: school, acad_yr: year });

  async fetchBlocks(): Promise<Fetched<OoscBlock>> {
    const district_id = this.session.district_id();
    const answer = await this.ulorService.getOOSCBlockList(district_id);
    return this.take(answer, 'No OOSC students Available', (rows) => this.keepOf('ooscBlocks', rows, { district_id }));
  }

  async fetchSchools(block_id: Code): Promise<Fetched<OoscSchool>> {
    const answer = await this.ulorService.getOoscSchoolList(block_id);
    return this.take(answer, 'No OOSC students available in this block', (rows) =>
      this.keepOf('ooscSchools', rows, { block_id }),
    );
  }

  async fetchPupils({ school, year }: SchoolYear): Promise<Fetched<OoscStudentRow>> {
    const before = this.savedSince.count('school');
    const answer = await this.ulorService.getOoscDropoutStudentList(school, year);
    return this.take(answer, 'No OOSC Students Available', async (pupils) => {
      const surveyed = await this.ulorService.OoscSurveyAdmStudGet(school);
      if (!surveyed) return undefined; // who is surveyed is not known: the kept list stays
      if (this.savedSince.count('school') !== before) return this.fetchPupils({ school, year });
      // A row may lack what was asked for.
      const asked = pupils.map((pupil) => ({
        ...pupil,
        school_id: pupil.school_id || school,
        acad_yr: pupil.acad_yr || year,
      }));
      const rows = withSurveys(asked, rowsOf(surveyed));
      // Rows of another school or year would only make that list incomplete.
      const own = rows.filter((pupil) => sameCode(pupil.school_id, school) && sameCode(pupil.acad_yr, year));
      await this.keep('ooscStudentsDetail', own, { school_id: school, acad_yr: year });
      return rows;
    });
  }

  private async take<T extends object>(
    answer: ResponseEnvelope<T[]> | undefined,
    refusal: string,
    keep: (rows: T[]) => Promise<Fetched<T>>,
  ): Promise<Fetched<T>> {
    if (!answer) return undefined;
    if (answer.dataStatus) return keep(rowsOf(answer));
    this.alertService.error(refusal);
    return null;
  }

  readonly unanswered = () => this.alertService.refused(undefined);

  /** The rows, each with what they were asked for. */
  private async keepOf<T extends object>(table: Table, rows: readonly T[], of: Record<string, Code>): Promise<T[]> {
    const own = rows.map((row) => ({ ...row, ...of }));
    await this.keep(table, own, of);
    return own;
  }

  private async kept<T>(table: Table, where: Record<string, Code> = {}): Promise<T[]> {
    const conditions = Object.keys(where).map((column) => `${column} = ?`);
    const rows = await this.sqliteDB.getwithParam(
      `SELECT * FROM ${table}${conditions.length ? ` WHERE ${conditions.join(' AND ')}` : ''} ORDER BY Id`,
      Object.values(where),
    );
    return (rows?.rows as T[] | undefined) ?? [];
  }

  /** Without any rows the kept ones stay. */
  private async keep(table: Table, rows: readonly Row[], where: Record<string, Code>): Promise<void> {
    if (!rows.length) return;
    const columns = columnsOf(table);
    const values = rows.map((row) => [null, ...columns.map((column) => row[column] ?? null)]);
    await this.sqliteDB
      .replaceRows(table, values, where)
      .catch((error: unknown) => console.error('The list could not be kept on the device', error));
  }
}

const withSurveys = (pupils: readonly OoscStudentRow[], surveys: readonly SurveyedPupil[]) =>
  pupils.map((pupil): OoscStudentRow => {
    const survey = surveys.find(({ StudentId }) => sameCode(StudentId, pupil.stud_id));
    return {
      ...pupil,
      Reason: survey?.ReasonId,
      subReason: survey?.SubReasonId,
      Status: survey && pupil.Status,
      reason_type: 'To be surveyed',
    };
  });
