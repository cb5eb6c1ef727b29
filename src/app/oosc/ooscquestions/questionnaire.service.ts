import { inject, Injectable } from '@angular/core';
import { LegacyOoscSurveyRecord, SavedLegacySurvey } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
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

export type SavedAnswer = ResponseEnvelope<SavedLegacySurvey[]>;
const NOTHING_SAVED: SavedAnswer = { dataStatus: false };
/** Nobody has answered, which may mean the same. */
const MAYBE_NOTHING: SavedAnswer = { dataStatus: false };

/** One child's questionnaire, from its opening to the last save, also when the page has gone on to another child. */
export interface OpenQuestionnaire extends Questionnaire {
  saved: EditedRecord<void, SavedAnswer>;
}

/** What the server has of a questionnaire, and its save. */
@Injectable({ providedIn: 'root' })
export class QuestionnaireService {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = inject(SaveTurns);
  private readonly network = inject(NetworkService);
  private readonly sqliteDB = inject(SqliteDbService);

  async ask(opened: OpenQuestionnaire): Promise<SavedAnswer | undefined> {
    // At the opening, not right before its own save.
    if (!opened.saved.isKnown()) await this.turns.ended(tapOf(opened));
    const { child, form } = opened;
    const index: Code = form.given()['IndxID'];
    if (isNeverEnrolled(child)) return index ? this.ulorService.getBRTEStudntDetails(index) : NOTHING_SAVED;
    if (!child.row.student_name) return NOTHING_SAVED;
    const answer = await this.ulorService.getStudentData(child.row.stud_id, child.school);
    return answer ?? (this.mayBeNew(opened) ? MAYBE_NOTHING : undefined);
  }

  /** A referred child has no school yet, without which some servers fail: no answer may mean that nothing is saved. */
  private mayBeNew({ child: { mode, row }, form }: Questionnaire): boolean {
    return mode === MODE.referred && !sameCode(row.Status, 2) && !form.given()['IndxID'] && this.network.isOnline();
  }

  /** From the tap on, also when the page is left meanwhile: who opens the child again waits for it. */
  saving<T>(opened: Questionnaire, save: () => Promise<T>): Promise<T> {
    return this.turns.take(tapOf(opened), save);
  }

  /** Gives the record once the server has accepted it. */
  async save(opened: OpenQuestionnaire): Promise<LegacyOoscSurveyRecord | undefined> {
    const { child, saved } = opened;
    const record = recordToSend(opened);
    const isSaved = await saved.replace(contentOf(record, child), async (stored) => {
      const mayHaveArrived = stored === MAYBE_NOTHING && (await this.unanswered.sent(kindOf(opened)));
      if (mayHaveArrived && !(await this.alertService.confirm(...SUBMIT_AGAIN))) return false;
      if (!isNeverEnrolled(child)) record.IndxID = rowsOf(stored)[0]?.IndxID ?? '';
      const send = () => this.ulorService.saveOoscData(record);
      return this.alertService.outcome(await this.unanswered.send(kindOf(opened), true, send));
    });
    return isSaved ? record : undefined;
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

export const kindOf = ({ child, form }: Questionnaire) =>
  `questionnaire/${child.row.stud_id ?? form.given()['IndxID']}`;
const tapOf = (opened: Questionnaire) => `${kindOf(opened)}/tap`;

const recordToSend = ({ child, form, position }: Questionnaire) =>
  recordOf(form.given(), {
    flag: isNeverEnrolled(child) ? 1 : '',
    ACYr: academicYear(),
    Latitude: position?.latitude,
    Longitude: position?.longitude,
    ...statusOf(child),
  });

export function problemOf({ form, isConfirmed }: Questionnaire): string | undefined {
  if (isOtherSchool(form.given())) return 'UDISE Code not matching';
  if (form.invalid) return 'Please fill all the required fields';
  return reasonIs(REASON.duplicateEntry)(form.given()) && !isConfirmed()
    ? 'Please confirm duplicate student details'
    : undefined;
}
