import { inject, Injectable } from '@angular/core';
import type { SchoolDay } from '../core/api/attendance';
import { NetworkService } from '../core/device/network.service';
import { AlertControllerService } from '../core/feedback/alert-controller.service';
import { AlertService } from '../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, sameCode } from '../core/http/envelope';
import { GraphqlService } from '../core/http/graphql.service';
import { SaveTurns } from '../core/http/save-turns';
import { UnansweredService } from '../core/http/unanswered.service';
import { UserSessionService } from '../core/session/user-session.service';
import { OwnListsService } from '../core/storage/own-lists.service';
import { SqliteDbService } from '../core/storage/sqlite-db.service';
import { today } from '../core/ui/day';
import { fromServer, LEVELS, toServer } from './school-day';

const FIELDS = [
  ...['eschId', 'edate', 'edate1', 'schId', 'udisecode', 'euser', 'partial_yn'],
  ...LEVELS.map(({ field }) => field),
  ...['reason', 'isactive'],
].join(' ');

const STATUS = `query MyQuery($eschId: String!) { getAttendanceschoolopen(eschId: $eschId) { ${FIELDS} } }`;

const DECLARE = `mutation createAttendanceschoolopen($createeattendanceinput: CreateAttendanceschoolopenInput!) {
  createAttendanceschoolopen(input: $createeattendanceinput) { ${FIELDS} }
}`;

/** What `UnansweredService` remembers. */
const DECLARED = 'schoolDay';

/** Whether the school works today, and which of its classes: declared once a day, and asked before pupils are marked. */
@Injectable({ providedIn: 'root' })
export class SchoolDayService {
  private readonly graphql = inject(GraphqlService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly ownLists = inject(OwnListsService);
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = inject(SaveTurns);
  private readonly alertControllerService = inject(AlertControllerService);

  /** Today's row of the local table. */
  async stored(): Promise<Row | undefined> {
    const outcome = await this.sqliteDB.getDataLocalDB('SELECT * FROM TodayStatus WHERE SchlId = ? AND TodayDate = ?', [
      this.session.school(),
      today('dd-MM-yyyy'),
    ]);
    return outcome?.rows[0];
  }

  /**
   * The same, asked from the server by a login that knows no day of the school yet. Null when today is not declared,
   * undefined when that can't be told.
   */
  async find(): Promise<Row | null | undefined> {
    const isKept = async () =>
      (await this.sqliteDB.checkDataExistsWithCondition('TodayStatus', 'SchlId', this.session.school())) &&
      (await this.unanswered.sent(DECLARED)) !== this.key();
    const isKnown = await this.ownLists.have('schoolDay', isKept, async () => (await this.takeOver()) !== undefined);
    return isKnown ? ((await this.stored()) ?? null) : undefined;
  }

  /**
   * "saved" once the server has it; "known" when the day had been declared already, which holds then; else the refusal, or
   * nothing without an answer.
   */
  declare(schoolDay: Row): Promise<'saved' | 'known' | ResponseEnvelope | undefined> {
    return this.turns.take(DECLARED, () => this.declareNow(schoolDay));
  }

  private async declareNow(schoolDay: Row): Promise<'saved' | 'known' | ResponseEnvelope | undefined> {
    const known = await this.takeOver();
    if (known !== null) return known && 'known';
    const day = today();
    const row = this.rowOf(schoolDay);
    const record: SchoolDay = {
      eschId: this.key(),
      edate: day,
      edate1: day,
      schId: `${this.session.school()}`,
      udisecode: `${this.session.udise_code()}`,
      euser: `${this.session.ulor_username()}`,
      ...toServer(schoolDay),
      isactive: '1',
    };
    const answer = await this.unanswered.send(DECLARED, record.eschId, () =>
      this.graphql.ask('endpoint5', DECLARE, { createeattendanceinput: record }),
    );
    if (!answer) {
      const arrived = await this.takeOver();
      return arrived ? (arrived.every((value, i) => sameCode(value, row[i])) ? 'saved' : 'known') : undefined;
    }
    if (!answer.dataStatus) return answer;
    await this.sqliteDB.replaceRows('TodayStatus', [row], { SchlId: row[1], TodayDate: row[3] });
    return 'saved';
  }

  /** Takes what the server has for today, if it has anything. */
  private async takeOver(): Promise<Code[] | null | undefined> {
    const answer = await this.declared();
    const row = answer && (answer.result ?? null);
    if (!row) return row;
    await this.sqliteDB.replaceRows('TodayStatus', [row]);
    await this.unanswered.settled(DECLARED);
    return row;
  }

  /** By which the server knows today. */
  private key = () => `${this.session.school()}#${today()}`;

  /** Takes over what the server has for today, and says what came of it. Undefined when it could not be asked. */
  async refresh(): Promise<'stored' | 'undeclared' | undefined> {
    if (!this.network.isThere()) return undefined;
    const answer = await this.declared();
    if (!answer?.dataStatus) {
      this.alertService.refused(answer);
      return undefined;
    }
    const row = answer.result;
    await this.sqliteDB.replaceRows('TodayStatus', row ? [row] : []);
    await this.ownLists.hasCome('schoolDay');
    if (row) {
      this.alertService.success("Today's Status Stored Locally");
      return 'stored';
    }
    await this.alertControllerService.confirmationAlerts(this.undeclared());
    return 'undeclared';
  }

  private undeclared(): string {
    const day = today('dd-MM-yyyy');
    return this.session.isSchoolLogin()
      ? `You have not updated today’s status for your school for ${day}. ` +
          'Please update today’s status before marking attendance.'
      : `Today’s status is not updated for your school for ${day}. ` +
          'Please request your Head Teacher to update today’s status before marking attendance.';
  }

  /** With today's row. It keeps the day that was asked for, also when the answer comes after midnight. */
  private async declared(): Promise<ResponseEnvelope<Code[] | undefined> | undefined> {
    const day = today('dd-MM-yyyy');
    const answer = await this.graphql.ask<{ getAttendanceschoolopen: SchoolDay | null }>('endpoint5', STATUS, {
      eschId: this.key(),
    });
    const record = answer?.result?.getAttendanceschoolopen;
    return answer && { ...answer, result: record ? this.rowOf(fromServer(record), day) : undefined };
  }

  /** One value for each column of the local table. */
  private rowOf(schoolDay: Row, day = today('dd-MM-yyyy')): Code[] {
    const flags = LEVELS.map(({ column }) => schoolDay[column]);
    return [null, this.session.school(), schoolDay['Partialyn'], day, ...flags, schoolDay['Reason']];
  }
}
