import { inject, Injectable } from '@angular/core';
import type { AttendanceMark, AttendanceSummary } from '../../core/api/attendance';
import { AwsService } from '../../core/api/aws.service';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Row, sameCode } from '../../core/http/envelope';
import { GraphqlService } from '../../core/http/graphql.service';
import { UnansweredService } from '../../core/http/unanswered.service';
import { AttendanceStoreService, MARK_FIELDS, MOST_MARKS } from '../../core/school/attendance-store.service';
import { trimmed } from '../../core/school/roster';
import { AuthenticationService } from '../../core/session/authentication.service';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { inOrder, markKey, marksFromStore, RteSection, summaryCounts } from './rte-marks';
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

export type Outcome = 'arrived' | 'overtaken' | 'missing';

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
  private readonly unanswered = inject(UnansweredService);

  /** By day and section. */
  private readonly sending = new Map<string, Promise<Outcome>>();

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

  /**
   * Sends what a section has of the day, then its summary, and says what came of it. "overtaken" when somebody else has
   * marked a pupil otherwise: that holds then.
   */
  send(section: RteSection, day: string): Promise<Outcome> {
    const key = keyOf(section, day);
    const sending = this.sending.get(key) ?? this.deliver(section, day).finally(() => this.sending.delete(key));
    this.sending.set(key, sending);
    return sending;
  }

  /** What comes of it, while the section's marks are being sent. */
  underWay(section: RteSection, day: string): Promise<Outcome> | undefined {
    return this.sending.get(keyOf(section, day));
  }

  private async deliver(section: RteSection, day: string): Promise<Outcome> {
    const waiting = (await this.listed(section, day)).filter((pupil) => !pupil['isSent']);
    const kind = `rteMarks ${section.ClsID} ${section.Sectn}`;
    const wasSent = (await this.unanswered.sent(kind)) === day;
    await this.unanswered.note(kind, day);
    const answers = await Promise.all(waiting.map((pupil) => this.sendMark(pupil, section, day)));
    if (!wasSent && !answers.includes(undefined)) await this.unanswered.settled(kind);
    const refused = waiting.filter((_, i) => answers[i] && !answers[i].dataStatus);
    const known = refused.length ? await this.takeKnown(refused, section, day, wasSent) : [];
    const isOvertaken = known.some((mark) => !mark.isSame);
    if (isOvertaken) this.alertService.overtaken();
    const missing = answers.filter((answer) => !answer?.dataStatus);
    if (missing.length > known.length) {
      this.alertService.refused(missing.find((answer) => answer));
      return 'missing';
    }
    await this.unanswered.settled(kind);
    if (waiting.length) this.alertService.success('Student Attendance Sync Successfully');

    const marks = await this.listed(section, day);
    if (!marks.length) return 'missing';
    // Whoever has marked some of them before has sent a summary, too.
    const answer = await this.sendSummary(marks, section, day, known.length > 0);
    if (!answer?.dataStatus) {
      this.alertService.refused(answer);
      return 'missing';
    }
    await this.tables.sectionArrived(section, marks, day);
    this.alertService.success('Student Attendance Status Sync Successfully');
    return isOvertaken ? 'overtaken' : 'arrived';
  }

  private async listed(section: RteSection, day: string): Promise<Row[]> {
    return inOrder(await this.tables.markedPupils(section, day)).list;
  }

  private async sendMark(pupil: Row, section: RteSection, day: string) {
    const mark: AttendanceMark = {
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
    const answer = await this.graphql.ask('default', CREATE_MARK, { createeattendanceinput: mark });
    if (answer?.dataStatus) await this.tables.markArrived(section, pupil['UNIQUEID'], pupil['AttendanceStatus'], day);
    return answer;
  }

  /** The store refuses a mark that it has, of an earlier try or of another phone: what it has counts. */
  private async takeKnown(refused: readonly Row[], section: RteSection, day: string, wasSent: boolean) {
    const marks = (await this.store.marks(section.ClsID, day)) ?? [];
    const stored = marksFromStore(marks, section);
    // One that the store doesn't tell is most likely that of the earlier try.
    const isAssumed = wasSent && marks.length >= MOST_MARKS;
    const known = refused.flatMap(({ UNIQUEID, AttendanceStatus: own }) => {
      const mark = stored.find(({ Stud_UNIQUEID }) => sameCode(Stud_UNIQUEID, UNIQUEID));
      if (!mark && !isAssumed) return [];
      const status = mark ? mark['AttendanceStatus'] : own;
      return [{ UNIQUEID, status, isSame: sameCode(status, own) }];
    });
    for (const { UNIQUEID, status } of known) await this.tables.markArrived(section, UNIQUEID, status, day);
    return known;
  }

  /** One that is refused is there, if it was sent before without an answer or by somebody else. */
  private async sendSummary(marks: readonly Row[], section: RteSection, day: string, isKnown: boolean) {
    const { SchlD, ClsID, Sectn, session } = section;
    const summary: AttendanceSummary = {
      EATT_MON_EPK: `SCH#${SchlD}`,
      EATT_MON_ESK: `RTE#${day}#${ClsID}#${Sectn}#${session}`,
      Class: '',
      EDate: day,
      EUser: `${this.session.ulor_username()}`,
      ETotal: marks.length,
      Section: '',
      Status: '1',
      ...summaryCounts(marks),
    };
    const kind = `rteSummary ${ClsID} ${Sectn}`;
    const wasSent = (await this.unanswered.sent(kind)) === day;
    const answer = await this.unanswered.send(kind, day, () =>
      this.graphql.ask('endpoint2', CREATE_SUMMARY, { createeattendmoninput: summary }),
    );
    return answer && (wasSent || isKnown) ? { dataStatus: true } : answer;
  }
}

const keyOf = ({ ClsID, Sectn }: RteSection, day: string) => `${day} ${ClsID} ${Sectn}`;
