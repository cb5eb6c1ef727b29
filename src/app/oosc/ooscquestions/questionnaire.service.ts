import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { ofSession } from '../../core/session/of-session';
import { UserSessionService } from '../../core/session/user-session.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { codeOf } from '../questions/answers';
import { openForm, Questionnaire } from './questionnaire';
import { academicYear, Child, isNeverEnrolled, recordOf, statusOf } from './record';
import { isOtherSchool, R } from './rules';

/** Time for the device to find out where it is. */
const WAIT = 10_000;
const NOTHING_SAVED: ResponseEnvelope = { dataStatus: false };

/** What the server has of a questionnaire, and its save, which goes on when the page is left. */
@Injectable({ providedIn: 'root' })
export class QuestionnaireService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly positionService = inject(PositionService);
  private readonly network = inject(NetworkService);
  private readonly sqliteDB = inject(SqliteDbService);

  open(child: Child): Questionnaire {
    const opened = openForm(child, this.session.teacher_id(), this.session.district_id());
    this.locate(opened, { denied: 'To get current location please turn on device location' });
    return opened;
  }

  async read({ child }: Questionnaire): Promise<ResponseEnvelope | undefined> {
    const { mode, row, school, index } = child;
    if (isNeverEnrolled(child)) return index ? this.ulorService.getBRTEStudntDetails(index) : NOTHING_SAVED;
    if (!row['student_name']) return NOTHING_SAVED;
    const answer = await this.ulorService.getStudentData(row['stud_id'], school);
    // A referred child has no school yet: some servers fail without one.
    const isNew = mode === '4' && !sameCode(row['Status'], 2) && this.network.isOnline();
    return answer ?? (isNew ? NOTHING_SAVED : undefined);
  }

  /** Takes the answers as they are when the device has had its time. Gives the record once the server has accepted it. */
  async save(opened: Questionnaire): Promise<Row | undefined> {
    this.locate(opened, { isExtra: true });
    await ofSession(new Promise((resolve) => setTimeout(resolve, WAIT)));
    const problem = problemOf(opened);
    if (problem) return void this.alertService.error(problem);
    const index = await this.indexOf(opened);
    if (index === undefined) return void this.alertService.refused(undefined);
    const { child, form, position } = opened;
    const record = recordOf(form.given(), {
      flag: isNeverEnrolled(child) ? 1 : '',
      IndxID: index,
      ACYr: academicYear(),
      Latitude: position?.latitude,
      Longitude: position?.longitude,
      ...statusOf(child),
    });
    const answer = await this.ulorService.saveOoscData(record);
    return this.alertService.outcome(answer) ? record : undefined;
  }

  /** In the kept lists. False when the server has no name for the reason. */
  async markSurveyed({ DrpOutRsn, StudID }: Row): Promise<boolean> {
    const reasons = rowsOf(await this.ulorService.OoscReasonType());
    const reason = reasons.find((row) => sameCode(row['dropout_code'], codeOf(DrpOutRsn)));
    if (!reason) return false;
    await this.sqliteDB.getwithParam(
      'UPDATE ooscStudentsDetail SET Reason = ?, reason_type = ?, Status = ? WHERE stud_id = ?',
      [reason['dropout_reason'], reason['reason_type'], 1, StudID],
    );
    return true;
  }

  /** Which of the server's records it is; another phone may have made it meanwhile. Undefined when nobody answers. */
  private async indexOf(opened: Questionnaire): Promise<Code> {
    if (isNeverEnrolled(opened.child)) return opened.form.given()['IndxID'] ?? '';
    const answer = await this.read(opened);
    return answer && (rowsOf(answer)[0]?.['IndxID'] ?? '');
  }

  /** Without anybody waiting for it. What comes late serves this child's next save. */
  private async locate(opened: Questionnaire, how: { isExtra?: boolean; denied?: string }) {
    opened.position = (await this.positionService.current(how)) ?? opened.position;
  }
}

function problemOf({ form, isConfirmed }: Questionnaire): string | undefined {
  if (isOtherSchool(form.given())) return 'UDISE Code not matching';
  if (form.group.invalid) return 'Please fill all the required fields';
  return R(36)(form.given()) && !isConfirmed() ? 'Please confirm duplicate student details' : undefined;
}
