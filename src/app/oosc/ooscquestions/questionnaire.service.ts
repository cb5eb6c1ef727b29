import { inject, Injectable } from '@angular/core';
import { LegacyOoscSurveyRecord, SavedLegacySurvey } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { UnansweredService } from '../../core/http/unanswered.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { codeOf } from '../../core/questions/answers';
import { Questionnaire } from './questionnaire';
import { academicYear, contentOf, isNeverEnrolled, MODE, recordOf, statusOf } from './record';
import { isOtherSchool, REASON, reasonIs } from './rules';

const SUBMIT_AGAIN = [
  'Submit again?',
  'This survey was sent, but no answer came. It may have arrived. Submit it again?',
  'Yes',
  'No',
] as const;
type Answer = ResponseEnvelope<SavedLegacySurvey[]>;
const NOTHING_SAVED: Answer = { dataStatus: false };

/** What the server has of a questionnaire, and its save. */
@Injectable({ providedIn: 'root' })
export class QuestionnaireService {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = inject(SaveTurns);
  private readonly network = inject(NetworkService);
  private readonly sqliteDB = inject(SqliteDbService);

  async read(opened: Questionnaire): Promise<Answer | undefined> {
    await this.turns.ended(kindOf(opened));
    const answer = await this.ask(opened);
    return answer ?? (this.mayBeNew(opened) ? NOTHING_SAVED : undefined);
  }

  private async ask({ child, form }: Questionnaire): Promise<Answer | undefined> {
    const { row, school } = child;
    const index: Code = form.given()['IndxID'];
    if (isNeverEnrolled(child)) return index ? this.ulorService.getBRTEStudntDetails(index) : NOTHING_SAVED;
    return row.student_name ? this.ulorService.getStudentData(row.stud_id, school) : NOTHING_SAVED;
  }

  /** A referred child has no school yet, without which some servers fail: no answer may mean that nothing is saved. */
  private mayBeNew({ child: { mode, row }, form }: Questionnaire): boolean {
    return mode === MODE.referred && !sameCode(row.Status, 2) && !form.given()['IndxID'] && this.network.isOnline();
  }

  /** From the tap on, also when the page is left meanwhile: saves of one child go one after the other. */
  saving<T>(opened: Questionnaire, save: () => Promise<T>): Promise<T> {
    return this.turns.take(kindOf(opened), save);
  }

  /** Gives the record once the server has accepted it, or tells that another phone has saved the child meanwhile. */
  async save(opened: Questionnaire): Promise<LegacyOoscSurveyRecord | 'overtaken' | undefined> {
    const problem = problemOf(opened);
    if (problem) return void this.alertService.error(problem);
    const stored = await this.storedNow(opened);
    if (!stored) return undefined;
    const { child, seen } = opened;
    const record = recordToSend(opened, stored);
    seen.send('', contentOf(record, child));
    if (seen.isFromElsewhere('', contentOf(stored, child))) return 'overtaken';
    const answer = await this.unanswered.send(kindOf(opened), true, () => this.ulorService.saveOoscData(record));
    return this.alertService.outcome(answer) ? record : undefined;
  }

  /** Without fields when nothing is saved; undefined when the save must not go on. */
  private async storedNow(opened: Questionnaire): Promise<SavedLegacySurvey | undefined> {
    const answer = await this.ask(opened);
    if (answer) return rowsOf(answer)[0] ?? {};
    if (!this.mayBeNew(opened)) return void this.alertService.refused(answer);
    const mayHaveArrived = await this.unanswered.sent(kindOf(opened));
    return mayHaveArrived && !(await this.alertService.confirm(...SUBMIT_AGAIN)) ? undefined : {};
  }

  /** In the kept lists. False when the server has no name for the reason. */
  async markSurveyed({ DrpOutRsn, StudID }: LegacyOoscSurveyRecord): Promise<boolean> {
    const reasons = rowsOf(await this.ulorService.OoscReasonType());
    const reason = reasons.find((row) => sameCode(row.dropout_code, codeOf(DrpOutRsn)));
    if (!reason) return false;
    await this.sqliteDB.getwithParam(
      'UPDATE ooscStudentsDetail SET Reason = ?, reason_type = ?, Status = ? WHERE stud_id = ?',
      [reason.dropout_reason, reason.reason_type, 1, StudID],
    );
    return true;
  }
}

const kindOf = ({ child, form }: Questionnaire) => `questionnaire/${child.row.stud_id ?? form.given()['IndxID']}`;

/** The saved record of a child keeps its id. */
const recordToSend = ({ child, form, position }: Questionnaire, stored: SavedLegacySurvey) =>
  recordOf(form.given(), {
    flag: isNeverEnrolled(child) ? 1 : '',
    IndxID: (isNeverEnrolled(child) ? form.given()['IndxID'] : stored.IndxID) ?? '',
    ACYr: academicYear(),
    Latitude: position?.latitude,
    Longitude: position?.longitude,
    ...statusOf(child),
  });

function problemOf({ form, isConfirmed }: Questionnaire): string | undefined {
  if (isOtherSchool(form.given())) return 'UDISE Code not matching';
  if (form.invalid) return 'Please fill all the required fields';
  return reasonIs(REASON.duplicateEntry)(form.given()) && !isConfirmed()
    ? 'Please confirm duplicate student details'
    : undefined;
}
