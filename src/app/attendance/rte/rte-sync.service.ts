import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Row } from '../../core/http/envelope';
import { GraphqlService } from '../../core/http/graphql.service';
import { AttendanceStoreService, MARK_FIELDS } from '../../core/school/attendance-store.service';
import { trimmed } from '../../core/school/roster';
import { AuthenticationService } from '../../core/session/authentication.service';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { inOrder, markKey, RteSection, summaryCounts } from './rte-marks';
import { RteTablesService } from './rte-tables.service';

const CREATE_MARK = `mutation createEATTENDANCE($createeattendanceinput: CreateEATTENDANCEInput!) {
  createEATTENDANCE(input: $createeattendanceinput) { ${MARK_FIELDS} }
}`;

const CREATE_SUMMARY = `mutation createEATTENDMON($createeattendmoninput: CreateEATTENDMONInput!) {
  createEATTENDMON(input: $createeattendmoninput) {
    EATT_MON_EPK EATT_MON_ESK Class EDate EUser ETotal Section Status EStuTotalPresent EStupresentBoys EStupresentGirls
    EStuTotalAbsent EStuabsentBoys EstuabsentGirls EStuTotalNA EStuNAPresent EStuNAAbsent
  }
}`;

/** For the school's list (ms): another try must be possible. */
const PATIENCE = 60_000;

/** The lists and marks of pupils with free places, from and to the department. */
@Injectable({ providedIn: 'root' })
export class RteSyncService {
  private readonly tables = inject(RteTablesService);
  private readonly aws = inject(AwsService);
  private readonly store = inject(AttendanceStoreService);
  private readonly graphql = inject(GraphqlService);
  private readonly session = inject(UserSessionService);
  private readonly positions = inject(PositionService);
  private readonly alertService = inject(AlertService);

  /** By day and section. */
  private readonly sending = new Map<string, Promise<boolean>>();

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => this.sending.clear());
  }

  /** Fetches the school's list anew, then the marks that the store has of today. False when something is missing. */
  readonly loadLists = oneAtATime(async () => {
    const day = today();
    const list = await patiently(this.aws.getRteStudentList(1, this.session.school()), undefined, PATIENCE);
    if (!Array.isArray(list)) return false;
    const pupils = list.map((row): Row => ({ ...row, Section: trimmed(row['Section']) }));
    await this.tables.replacePupils(pupils, this.positions.last, day);
    const classes = [...new Set(pupils.map((row) => row['Cls']))];
    const answers = await Promise.all(classes.map((classId) => this.store.marks(classId, day)));
    const answered = classes.filter((_, i) => answers[i]);
    await this.tables.takeOver(
      answered,
      answers.flatMap((marks) => marks ?? []),
      day,
    );
    return answered.length === classes.length;
  });

  /** Sends what a section has of the day, then its summary, and says what came of it. */
  send(section: RteSection, day: string): Promise<boolean> {
    const key = `${day} ${section.ClsID} ${section.Sectn}`;
    const sending = this.sending.get(key) ?? this.deliver(section, day).finally(() => this.sending.delete(key));
    this.sending.set(key, sending);
    return sending;
  }

  private async deliver(section: RteSection, day: string): Promise<boolean> {
    const { list } = inOrder(await this.tables.markedPupils(section, day));
    if (!list.length) return false;
    const waiting = list.filter((pupil) => !pupil['isSent']);
    const accepted = await Promise.all(waiting.map((pupil) => this.sendMark(pupil, section, day)));
    const allThere = !accepted.includes(false);
    if (allThere && waiting.length) this.alertService.success('Student Attendance Sync Successfully');
    if (!allThere || !(await this.sendSummary(list, section, day))) {
      this.alertService.refused(undefined);
      return false;
    }
    await this.tables.sectionArrived(section, list, day);
    this.alertService.success('Student Attendance Status Sync Successfully');
    return true;
  }

  private async sendMark(pupil: Row, section: RteSection, day: string): Promise<boolean> {
    const mark = {
      ATT_EPK: pupil['ATT_EPK'],
      ATT_ESK: markKey(day, section.session, pupil['UNIQUEID']),
      CLASS: pupil['Stud_ClsID'],
      EDate: day,
      EUser: `${this.session.ulor_username()}`,
      LAT: this.positions.last?.latitude,
      LOG: this.positions.last?.longitude,
      PRST_ABST: pupil['AttendanceStatus'],
      SECTION: pupil['SECTION'],
      UDISE_CODE: pupil['UDISE_CODE'],
      ATT_EPK1: `${pupil['ATT_EPK']}#${pupil['Stud_ClsID']}`,
    };
    const answer = await this.graphql.send('default', CREATE_MARK, { createeattendanceinput: mark });
    if (answer) await this.tables.markArrived(section, pupil['UNIQUEID'], day);
    return !!answer;
  }

  private async sendSummary(pupils: readonly Row[], { SchlD, ClsID, Sectn, session }: RteSection, day: string) {
    const summary = {
      EATT_MON_EPK: `SCH#${SchlD}`,
      EATT_MON_ESK: `RTE#${day}#${ClsID}#${Sectn}#${session}`,
      Class: '',
      EDate: day,
      EUser: `${this.session.ulor_username()}`,
      ETotal: pupils.length,
      Section: '',
      Status: '1',
      ...summaryCounts(pupils),
    };
    return !!(await this.graphql.send('endpoint2', CREATE_SUMMARY, { createeattendmoninput: summary }));
  }
}
