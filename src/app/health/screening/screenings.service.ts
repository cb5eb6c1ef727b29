import { inject, Injectable, signal } from '@angular/core';
import type { HealthAnswer, SavedHealthAnswer } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { splitName } from '../../core/files/file-name';
import { UploadService } from '../../core/files/upload.service';
import { Code } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import type { Statement } from '../../core/storage/sql-engine';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { isPhotoText, photoFile, photoName } from './photo-text';

import { ACCEPTED, HealthScreeningSummary, refCalc, ScreenedPupil, screeningBody, WAITS } from './screening-records';
import { ServerAnswersService, textOf } from './server-answers.service';

/** With its place on the device, and that of its photo. */
interface KeptAnswer extends HealthAnswer {
  Id: number;
  photo: number | null;
}

/** Health screening, among the photos in `document_upload`. */
const MODULE = 1;

export const KEPT = 'Data Stored in Local';

const FROM_ELSEWHERE = {
  question: 'Another phone has sent answers of this pupil meanwhile. Which ones count?',
  own: 'Those of this phone',
  other: 'Those of the other phone',
};
/** The server was busy when the form was opened. */
const UNSEEN = {
  question: 'The server has earlier answers of this pupil, which could not be shown. Which ones count?',
  own: 'The new ones',
  other: 'The earlier ones',
};

/** Done: the server has it, or it waits on the device. Overtaken: another phone has sent answers of the pupil meanwhile. */
type SendOutcome = 'done' | 'refused' | 'overtaken';
/** Full: the device had no room, and has what it had before. */
type SubmitOutcome = SendOutcome | 'full';

/**
 * The road of a screening to the server, the same for "Submit" and for the sync. It is stored on the device first, whole
 * or not at all. Then its photos go, each leaving its key in the answer, and then the answers. The server's word counts
 * for the very row that was sent: a screening that was entered anew meanwhile still waits.
 */
@Injectable({ providedIn: 'root' })
export class ScreeningsService {
  private readonly db = inject(SqliteDbService);
  private readonly ulorService = inject(UlorService);
  private readonly uploads = inject(UploadService);
  private readonly network = inject(NetworkService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly serverAnswers = inject(ServerAnswersService);
  private readonly sending = new Turns<string>();
  /** By pupil: the summary that a refusal brings back, for whom several screenings are under way. */
  private readonly settled = new Map<string, HealthScreeningSummary | undefined>();

  /** Counts what happens to the summaries: lists that show them read them again. */
  readonly changes = signal(0);

  isBeingSent(studentid: Code): boolean {
    return this.sending.isTaken(String(studentid));
  }

  /**
   * `seen` is what the server had when the screening began, undefined when it didn't tell. After "overtaken" the device has
   * nothing of it any more.
   */
  async submit(pupil: ScreenedPupil, answers: readonly HealthAnswer[], seen?: string): Promise<SubmitOutcome> {
    const { schoolid, class: classId, section, studentid } = pupil;
    const [before] = await this.read<HealthScreeningSummary>('SELECT * FROM healthStdScrnDetails WHERE StudId = ?', [
      studentid,
    ]);
    const wasWaiting = before?.serverSts === WAITS;
    if (!this.isBeingSent(studentid)) this.settled.set(String(studentid), before);
    const summary = [
      null,
      studentid,
      today(),
      schoolid,
      section,
      classId,
      1,
      WAITS,
      ...Object.values(refCalc(answers)),
    ];
    const isStored = await this.store([
      ...answerRows(pupil, answers),
      ...replacementOf('healthStdScrnDetails', [summary], { StudId: studentid }),
      ...(wasWaiting ? [] : this.serverAnswers.begin(studentid, seen ?? '')),
    ]);
    if (!isStored) return 'full';
    this.changed();
    if (!this.network.isOnline()) {
      this.alertService.success(KEPT);
      return 'done';
    }
    const how = { isSubmit: true, isLate: false };
    const outcome = await patiently(
      this.sending.take(String(studentid), () => this.send(pupil, how)),
      'done',
    );
    how.isLate = true;
    if (outcome !== 'overtaken') return outcome;
    if (wasWaiting || seen === undefined) return this.choose(pupil, wasWaiting ? FROM_ELSEWHERE : UNSEEN, true);
    await this.giveWay(pupil, before);
    return 'overtaken';
  }

  /** Sends what waits of a pupil. */
  async sync(pupil: ScreenedPupil): Promise<void> {
    if (!this.network.isOnline()) return this.alertService.error('No Internet');
    try {
      const outcome = await this.sending.take(String(pupil.studentid), () => this.send(pupil));
      if (outcome === 'overtaken') await this.choose(pupil);
    } catch (error) {
      console.error('A screening could not be sent', error);
      this.alertService.error('There is some error');
    }
  }

  /** Between the answers that wait here and those that the server has by now. */
  private async choose(pupil: ScreenedPupil, words = FROM_ELSEWHERE, isSubmit = false): Promise<SendOutcome> {
    const { question, own, other } = words;
    const isOwn = await this.alertService.confirm(pupil.studentname, question, own, other, { backdropDismiss: false });
    return this.sending.take(String(pupil.studentid), async () => {
      if (isOwn) return this.send(pupil, { isSubmit, isChosen: true });
      await this.giveWay(pupil, { serverSts: ACCEPTED });
      return 'done';
    });
  }

  /** Of a pupil who isn't screened to the end yet. */
  keepAnswers(pupil: ScreenedPupil, answers: readonly SavedHealthAnswer[]): Promise<boolean> {
    return this.store(answerRows(pupil, answers));
  }

  /** A pupil's answers that are on the device, photos that aren't uploaded yet in full. */
  keptAnswers({ schoolid, studentid }: ScreenedPupil): Promise<KeptAnswer[]> {
    return this.read(
      `SELECT a.Id, a.StuId, a.Qid, coalesce(p.file, a.ResChar) AS ResChar, a.isactive, p.Id AS photo
       FROM health_screen_ques a
       LEFT JOIN document_upload p ON p.module = ${MODULE} AND p.stdId = a.StuId AND p.fieldId = a.Qid
       WHERE a.school_key_id = ? AND a.StuId = ? ORDER BY a.Id`,
      [schoolid, studentid],
    );
  }

  async isWaiting(pupil: ScreenedPupil): Promise<boolean> {
    return !!(await this.waiting(pupil));
  }

  /** The summary of a screening that the server doesn't have yet. */
  private async waiting({ studentid }: ScreenedPupil): Promise<HealthScreeningSummary | undefined> {
    const sql = 'SELECT * FROM healthStdScrnDetails WHERE StudId = ? AND serverSts = ?';
    return (await this.read<HealthScreeningSummary>(sql, [studentid, WAITS]))[0];
  }

  /** What was `isChosen` takes the place of any other. When it `isLate`, the teacher is with another pupil by now. */
  private async send(
    pupil: ScreenedPupil,
    how: { isSubmit?: boolean; isChosen?: boolean; isLate?: boolean } = {},
  ): Promise<SendOutcome> {
    const { studentid, studentname } = pupil;
    const { isSubmit, isChosen } = how;
    const summary = await this.waiting(pupil);
    if (!summary) return 'done'; // the one before has sent it
    if (!isSubmit) this.settled.set(String(studentid), summary);
    const answers = await this.keptAnswers(pupil);
    if (!answers.length) {
      this.alertService.warning('No Data Found');
      return 'done';
    }
    const photos = answers.filter(({ ResChar }) => isPhotoText(ResChar));
    if (!(await this.uploadPhotos(photos))) {
      this.alertService.error('Error in Uploading File please try again');
      return 'done';
    }
    if (photos.length && !isSubmit) this.alertService.success('Local Files Uploaded Successfully');
    const standing = isChosen ? 'toSend' : await this.serverAnswers.standing(studentid, answers);
    if (standing === 'overtaken') return standing;
    const answer =
      standing === 'arrived' ? { dataStatus: true } : standing && (await this.post(pupil, answers, !isSubmit));
    if (answer && !answer.dataStatus) {
      if (isSubmit) await this.change(summary.id, this.settled.get(String(studentid)));
      const message = answer.message || 'Unable to save';
      this.alertService.warning(how.isLate ? `${studentname}: ${message}` : message);
      return 'refused';
    }
    const settled = answer ? { ...summary, serverSts: ACCEPTED, ...refCalc(answers) } : summary;
    this.settled.set(String(studentid), settled);
    if (answer) {
      await this.change(summary.id, settled, this.serverAnswers.begin(studentid, textOf(answers)));
      this.alertService.success(answer.message || 'Saved successfully');
    } else if (isSubmit) this.alertService.success(KEPT);
    else this.alertService.refused(undefined);
    return 'done';
  }

  private async post({ studentid }: ScreenedPupil, answers: readonly KeptAnswer[], isSync: boolean) {
    await this.db.bulkInsert(this.serverAnswers.send(studentid, answers));
    const body = screeningBody(this.session.ulor_username(), today(), studentid, answers, isSync);
    return this.ulorService.HealthScrnSave(body);
  }

  /** What waits of a pupil makes room for what the server has. */
  private async giveWay(pupil: ScreenedPupil, summary?: Partial<HealthScreeningSummary>) {
    await this.change((await this.waiting(pupil))?.id, summary, answerRows(pupil, []));
  }

  /** Puts the keys into the answers given, and into those on the device. */
  private async uploadPhotos(answers: readonly KeptAnswer[]): Promise<boolean> {
    for (const answer of answers) {
      const key = await this.uploads.upload(await photoFile(String(answer.ResChar)));
      if (!key) return false;
      await this.db.bulkInsert([
        ['UPDATE health_screen_ques SET ResChar = ? WHERE Id = ?', [key, answer.Id]],
        ['DELETE FROM document_upload WHERE Id = ?', [answer.photo]],
      ]);
      answer.ResChar = key;
    }
    return true;
  }

  /** Changes a summary, or removes it. */
  private async change(id: Code, columns?: Partial<HealthScreeningSummary>, more: readonly Statement[] = []) {
    const changes = Object.entries(columns ?? {}).filter(([name]) => name !== 'id');
    await this.db.bulkInsert([
      columns
        ? [
            `UPDATE healthStdScrnDetails SET ${changes.map(([name]) => `${name} = ?`).join(', ')} WHERE id = ?`,
            [...changes.map(([, value]) => value), id],
          ]
        : ['DELETE FROM healthStdScrnDetails WHERE id = ?', [id]],
      ...more,
    ]);
    this.changed();
  }

  private changed() {
    this.changes.update((count) => count + 1);
  }

  private async store(statements: readonly Statement[]): Promise<boolean> {
    try {
      await this.db.bulkInsert(statements);
      return true;
    } catch (error) {
      console.error('A screening could not be stored', error);
      this.alertService.error('The answers could not be stored on this device. Please free some space');
      return false;
    }
  }

  private async read<T>(sql: string, values: readonly unknown[]): Promise<T[]> {
    const outcome = await this.db.getDataLocalDB(sql, values);
    if (!outcome) throw new Error('The screenings could not be read');
    return outcome.rows as T[];
  }
}

/** Puts a pupil's answers in the place of the earlier ones. A photo is kept beside them; its answer names the file. */
function answerRows({ schoolid, studentid }: ScreenedPupil, answers: readonly SavedHealthAnswer[]): Statement[] {
  const texts = answers.map(({ Qid, ResChar }) => {
    const text = isPhotoText(ResChar) ? photoName(ResChar) : ResChar;
    return [null, schoolid, studentid, Qid, text, 1];
  });
  const photos = answers.flatMap(({ Qid, ResChar }) => {
    if (!isPhotoText(ResChar)) return [];
    const { filename, ext } = splitName(photoName(ResChar));
    return [[null, MODULE, studentid, Qid, filename, ResChar, ext]];
  });
  return [
    ...replacementOf('health_screen_ques', texts, { school_key_id: schoolid, StuId: studentid }),
    ...replacementOf('document_upload', photos, { module: MODULE, stdId: studentid }),
  ];
}
