import { inject, Injectable, signal } from '@angular/core';
import type { BatteryResult, SavedBatteryResult } from '../../core/api/sports';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoadingService } from '../../core/feedback/loading.service';
import { KeptSeenValues } from '../../core/http/kept-seen-values.service';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { sectionName } from '../../core/school/class-label';
import { UNSENT } from '../../core/school/pe-lists';
import { ofSession } from '../../core/session/of-session';
import { UserSessionService } from '../../core/session/user-session.service';
import { patiently } from '../../core/feedback/patiently';
import { Turns } from '../../core/session/turns';
import { Statement } from '../../core/storage/sql-engine';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { EDITED, GONE, inOrder, NEW, PRESENT, resultRecords, SAVED, Sitting, TestedPupil } from './test-results';

/** How a sync ended. But for "taken", nothing has changed; "noRoom" is the device's. */
export type SyncOutcome = 'taken' | 'unanswered' | 'noRoom';

/** A request that hangs (ms) doesn't hold up the next save for good. */
const LONGEST = 100_000;

const OF_SITTING = 'Class = ? AND Section = ? AND schoolid = ? AND eventid = ?';
const keyOf = ({ event, classId, section, school }: Sitting) => [classId, section, school, event.id];

const recordOf = (sitting: Sitting, pupil: Code) => ['battery', ...keyOf(sitting), pupil].join(' ');

const hasResult = ({ Status, Value }: SavedBatteryResult) => !!Value && sameCode(Status, PRESENT);

/** "8.50" may come back as 8.5. */
const isSame = (a: Code, b: Code) => sameCode(a, b) || Number(a) === Number(b);

const takenOver = (sitting: Sitting, { StudId, Value, IndxId }: SavedBatteryResult, condition = 'true'): Statement => [
  `UPDATE petstudentstatus SET AttendanceStatus = ?, value = ?, status = ?, indexid = ?
   WHERE ${OF_SITTING} AND trim(Stud_UNIQUEID) = ? AND ${condition}`,
  [PRESENT, Value, SAVED, IndxId, ...keyOf(sitting), String(StudId).trim()],
];

/** The server may be too busy to list it the next time. */
const idKept = (sitting: Sitting, { StudId, IndxId }: SavedBatteryResult): Statement => [
  `UPDATE petstudentstatus SET indexid = ? WHERE ${OF_SITTING} AND trim(Stud_UNIQUEID) = ?`,
  [IndxId, ...keyOf(sitting), String(StudId).trim()],
];

/**
 * The results of the battery test: on the device as they are entered, then with the server. Saves and syncs of one event
 * take turns, also when the page was left meanwhile: else the second would not know yet what the first has sent.
 */
@Injectable({ providedIn: 'root' })
export class TestResultsService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly alertService = inject(AlertService);
  private readonly loading = inject(LoadingService);
  private readonly seen = inject(KeptSeenValues);
  private readonly turns = new Turns<string>();

  /** Counts what happens to the results: pages that show them read them again. */
  readonly changes = signal(0);

  /** Each once, however often the server has listed them. Who has left the section stays until the result is sent. */
  async pupils(sitting: Sitting): Promise<Row[]> {
    const { classId, section, school } = sitting;
    const sql = `SELECT *, min(Id) FROM petStudent WHERE Stud_ClsID = ? AND SECTION = ? AND schoolid = ? AND
      (SmcPRST_ABST <> ${GONE} OR UNIQUEID IN (SELECT Stud_UNIQUEID FROM petstudentstatus WHERE ${OF_SITTING} AND ${UNSENT}))
      GROUP BY UNIQUEID ORDER BY Id`;
    return (await this.sqliteDB.getDataLocalDB(sql, [classId, section, school, ...keyOf(sitting)]))?.rows ?? [];
  }

  /** The pupils with their results. Undefined when the event was never synced for this section. */
  async results(sitting: Sitting, section?: readonly Row[]): Promise<TestedPupil[] | undefined> {
    const sql = `SELECT * FROM petstudentstatus WHERE ${OF_SITTING} ORDER BY Id`;
    const kept = (await this.sqliteDB.getDataLocalDB(sql, keyOf(sitting)))?.rows ?? [];
    if (!kept.length) return undefined;
    const pupils = (section ?? (await this.pupils(sitting))).flatMap(({ StudNam, Gendr, UNIQUEID, ATT_ESK }) => {
      const result = kept.find((row) => sameCode(row['Stud_UNIQUEID'], UNIQUEID));
      return result ? [{ ...result, StudNam, Gendr, UNIQUEID, ATT_ESK } as TestedPupil] : [];
    });
    return inOrder(pupils);
  }

  /** Who has joined the section since an event was begun takes part in it, too. */
  async join(sitting: Sitting): Promise<void> {
    if (await this.results(sitting, [])) await this.begin(sitting);
  }

  /** The ids of the section's events with results that are only on this device. */
  async unsent({ classId, section, school }: Omit<Sitting, 'event'>): Promise<string[]> {
    const sql = `SELECT DISTINCT eventid FROM petstudentstatus
      WHERE Class = ? AND Section = ? AND schoolid = ? AND ${UNSENT}`;
    const outcome = await this.sqliteDB.getDataLocalDB(sql, [classId, section, school]);
    return (outcome?.rows ?? []).map(({ eventid }) => String(eventid));
  }

  /** On a field without network the first sync can't be waited for: the pupils are listed as if nobody had a result. */
  async begin(sitting: Sitting): Promise<boolean> {
    const pupils = await this.pupils(sitting);
    return this.store(pupils.map((pupil) => this.missing(sitting, pupil)));
  }

  /** False when the device could not write it. */
  async keep(sitting: Sitting, pupil: TestedPupil, status: string, value: string): Promise<boolean> {
    if (sameCode(pupil.status, SAVED)) {
      const isNoted = await this.store(this.seen.show(recordOf(sitting, pupil.UNIQUEID), String(pupil.value)));
      if (!isNoted) return false;
    }
    const outcome = await this.sqliteDB.getDataLocalDB(
      `UPDATE petstudentstatus SET status = ?, AttendanceStatus = ?, value = ? WHERE ${OF_SITTING} AND Stud_UNIQUEID = ?`,
      [EDITED, status, value, ...keyOf(sitting), pupil.UNIQUEID],
    );
    this.changes.update((count) => count + 1);
    return !!outcome?.rowsAffected;
  }

  /** A busy server names nobody, either: then it is asked once more, unless the event is only beginning. */
  private async saved(sitting: Sitting) {
    const { event, classId, section, school } = sitting;
    const isBegun = !!(await this.results(sitting, []));
    const ask = () =>
      patiently(this.ulorService.getPETSavedStudentlist(school, classId, section, event.id), undefined, LONGEST);
    const answer = await ask();
    return isBegun && answer && !rowsOf(answer).length ? ask() : answer;
  }

  /** Gives the server's answer; undefined when it is not known whether it has the results. */
  send(sitting: Sitting): Promise<ResponseEnvelope | undefined> {
    return this.turns.take(keyOf(sitting).join(), () => this.sendNow(sitting));
  }

  private async sendNow(sitting: Sitting): Promise<ResponseEnvelope | undefined> {
    const listed = await this.saved(sitting);
    if (!listed) return undefined;
    const saved = rowsOf(listed);
    await this.store([...saved.map((row) => idKept(sitting, row)), ...this.resultsOfAbsent(sitting, saved)]);
    if (await this.giveWay(sitting, saved)) return this.sendNow(sitting); // more may have come meanwhile
    const pupils = await this.results(sitting);
    if (!pupils) throw new Error('The results could not be read');
    const records = resultRecords(pupils, saved, sitting, this.session.teacher_id(), today());
    await this.sqliteDB.bulkInsert(
      records.flatMap(({ StuId, Value }) => this.seen.send(recordOf(sitting, StuId), String(Value))),
    );
    const answer = await this.ulorService.saveRunnningRace({ records }, LONGEST);
    if (answer?.dataStatus) await this.store(this.savedMarks(sitting, records));
    return answer;
  }

  /** But for what was changed while they were on their way. */
  private savedMarks(sitting: Sitting, records: readonly BatteryResult[]): Statement[] {
    return records.map(({ StuId, EvtStatus, Value }) => [
      `UPDATE petstudentstatus SET status = ? WHERE ${OF_SITTING}
       AND Stud_UNIQUEID = ? AND AttendanceStatus = ? AND (value = ? OR ? = '')`,
      [SAVED, ...keyOf(sitting), StuId, EvtStatus, Value, Value],
    ]);
  }

  /** Who is marked absent here keeps a result that the server has. */
  private resultsOfAbsent(sitting: Sitting, saved: readonly SavedBatteryResult[]): Statement[] {
    return saved.filter(hasResult).map((row) => takenOver(sitting, row, `AttendanceStatus <> ${PRESENT}`));
  }

  /**
   * Results that the server has, and the list didn't show, give way only to those that the user says count. Tells whether
   * the user was asked.
   */
  private async giveWay(sitting: Sitting, saved: readonly SavedBatteryResult[]): Promise<boolean> {
    const waiting = ((await this.results(sitting)) ?? []).filter(
      (pupil) => sameCode(pupil.status, EDITED) && sameCode(pupil.AttendanceStatus, PRESENT) && pupil.value,
    );
    const unseen: { own: TestedPupil; stored: SavedBatteryResult }[] = [];
    for (const own of waiting) {
      const stored = saved.findLast(({ StudId }) => sameCode(StudId, own.UNIQUEID));
      if (!stored || !hasResult(stored) || isSame(stored.Value, own.value)) continue;
      const known = await this.seen.of(recordOf(sitting, own.UNIQUEID));
      if (!known.some((value) => isSame(value, stored.Value))) unseen.push({ own, stored });
    }
    if (!unseen.length) return false;
    const results = unseen.map(({ own, stored }) => `${own.StudNam} ${own.value} (${stored.Value})`);
    const isNewChosen = await ofSession(this.isNewChosen(sitting, results));
    const isKept = await this.store(
      unseen.flatMap(({ own, stored }) =>
        isNewChosen // and not asked about again
          ? this.seen.show(recordOf(sitting, own.UNIQUEID), String(stored.Value))
          : [takenOver(sitting, stored)],
      ),
    );
    if (!isKept) throw new Error('Which results count could not be kept');
    return true;
  }

  /** The page may have been left meanwhile. */
  private async isNewChosen({ event, classId, section }: Sitting, results: readonly string[]): Promise<boolean> {
    await this.loading.dismiss(); // it would lie over the question
    const question = `${event.menu}, ${sectionName(classId, section)}: Which results count?`;
    const text = `In brackets is what the server has, perhaps from another phone: ${results.join(', ')}`;
    const choices = ['The new ones', 'The earlier ones'] as const;
    return this.alertService.confirm(question, text, ...choices, { backdropDismiss: false });
  }

  /** All or nothing; false when the device has no room. */
  private async store(statements: Statement[]): Promise<boolean> {
    try {
      await this.sqliteDB.bulkInsert(statements);
      this.changes.update((count) => count + 1);
      return true;
    } catch (error) {
      console.error('The results could not be kept', error);
      return false;
    }
  }

  /** Takes over what the server has. Results that it hasn't accepted yet stay; a refusal means that nothing is saved. */
  sync(sitting: Sitting): Promise<SyncOutcome> {
    return this.turns.take(keyOf(sitting).join(), () => this.syncNow(sitting));
  }

  private async syncNow(sitting: Sitting): Promise<SyncOutcome> {
    const answer = await this.saved(sitting);
    if (!answer) return 'unanswered';
    const saved = rowsOf(answer);
    const isStored = await this.store([
      ...this.resultsOfAbsent(sitting, saved),
      [`DELETE FROM petstudentstatus WHERE ${OF_SITTING} AND NOT (${UNSENT})`, keyOf(sitting)],
      ...(await this.pupils(sitting)).map((pupil) => {
        const stored = saved.findLast(({ StudId }) => sameCode(StudId, pupil.UNIQUEID));
        return this.missing(sitting, pupil, stored);
      }),
    ]);
    return isStored ? 'taken' : 'noRoom';
  }

  /** A pupil's row, as the server has it or new, unless there is one. */
  private missing(sitting: Sitting, { UNIQUEID, PRST_ABST }: Row, stored?: SavedBatteryResult): Statement {
    const [classId, section, school, event] = keyOf(sitting);
    const result = stored ? [stored.Value ?? '', SAVED, stored.IndxId] : ['', NEW, ''];
    const row = [
      ...[null, stored ? stored.Status : PRST_ABST, today('dd-MM-yyyy'), 0, this.session.ulor_username()],
      ...[UNIQUEID, classId, section, school, ...result, event],
    ];
    return [
      `INSERT INTO petstudentstatus SELECT ${row.map(() => '?').join(', ')}
       WHERE NOT EXISTS (SELECT 1 FROM petstudentstatus WHERE ${OF_SITTING} AND Stud_UNIQUEID = ?)`,
      [...row, ...keyOf(sitting), UNIQUEID],
    ];
  }
}
