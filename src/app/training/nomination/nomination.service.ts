import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService, UNREACHED } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Code, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { KeptTablesService } from '../kept-tables.service';
import { StoredFilesService } from '../stored-files.service';
import {
  ACCEPTED,
  Nomination,
  nominationsOf,
  programmeNominations,
  stored,
  tableRow,
  TeacherRow,
  toSend,
  UNSENT,
  withIds,
} from './nominations';

/** What the page works with: all of it is on the device after the first visit. */
export interface NominationLists {
  programmes: readonly PickerOption[];
  staff: readonly TeacherRow[];
  /** Undefined when nobody has answered yet. */
  nominations?: readonly Nomination[];
}

/** The local table changes step by step. */
const DEVICE = 'device';
const kindOf = (programme: Code) => `nominations/${programme}`;

/** Keeps a school's nominations on the device and sends them, one save of a programme after the other. */
@Injectable({ providedIn: 'root' })
export class NominationService {
  private readonly ulorService = inject(UlorService);
  private readonly database = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly tables = inject(KeptTablesService);
  private readonly files = inject(StoredFilesService);
  private readonly session = inject(UserSessionService);
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly turns = new Turns<string>();
  /** How often each programme was saved: an answer to an earlier save must not replace what was saved since. */
  private readonly saves = new Map<string, number>();

  readonly school = () => this.session.school_id();

  /** Nothing when something is neither here nor to be had; without the nominations the page works all the same. */
  async read(): Promise<NominationLists | undefined> {
    const programmes = await this.checkProgramList();
    const staff = programmes && (await this.checkLocalTeacherList());
    return staff && { programmes, staff, nominations: await this.checkNominations(programmes, staff) };
  }

  private async checkProgramList() {
    const rows = await this.tables.rows('ProgramListDB', ['value', 'label'], () =>
      this.listIn('sch_programs_mapp_json_list.json', 'list'),
    );
    return rows?.map(({ value, label }) => ({ value, label }));
  }

  private async checkLocalTeacherList() {
    const columns = ['Designation', 'teacher_id', 'teacher_name', 'Date', 'Status', 'gender'];
    const rows = await this.tables.rows('TeacherListDB', columns, () =>
      this.listIn(`school_profile_info_data_${this.school()}.json`, 'teacherlist', UNREACHED),
    );
    return rows as readonly TeacherRow[] | undefined;
  }

  /** Null when there is no such file, or nothing in it: then `empty` is said. */
  private async listIn(file: string, field: string, empty?: string): Promise<Row[] | null | undefined> {
    const content = await this.files.find(file);
    const rows = rowsWithin(content?.[field]);
    if (rows.length) return rows;
    if (content && empty) this.alertService.error(empty);
    return content && null;
  }

  /** Programmes that wait to be sent stay as they are. */
  private async checkNominations(programmes: readonly PickerOption[], staff: readonly TeacherRow[]) {
    const table = 'TeacherNominationDB';
    const having = this.ownLists.have(
      table,
      () => this.database.checkDataExists(table),
      async () => {
        const answer = await this.ulorService.GetTeacherNominationData(this.school());
        if (!answer) return false;
        const accepted = nominationsOf(rowsOf(answer), staff, programmes, this.school());
        await this.turns.take(DEVICE, async () => {
          const own = await this.kept();
          const waits = ({ NomProgram }: Nomination) =>
            own.some((one) => one.Status === UNSENT && sameCode(one.NomProgram, NomProgram));
          const rows = [...own.filter(waits), ...accepted.filter((one) => !waits(one))];
          await this.database.replaceRows(table, rows.map(tableRow));
        });
        return true;
      },
    );
    return (await patiently(having, false)) ? this.kept() : undefined;
  }

  /** Rejects when they can't be read: they may not be sent yet. */
  private async kept(): Promise<Nomination[]> {
    const found = await this.database.getDataLocalDB('SELECT * FROM TeacherNominationDB');
    if (!found) throw new Error('The nominations on the device could not be read');
    return found.rows.map(stored);
  }

  /** A programme's nominations: the device's own or, when it has none, the server's. Without network none. */
  async ofProgramme(programme: Code, staff: readonly TeacherRow[], isOnline: boolean): Promise<Nomination[]> {
    const isSending = this.turns.isTaken(String(programme));
    const sent = (await this.unanswered.sent<Code[]>(kindOf(programme))) ?? [];
    const own = (await this.keptOf(programme)).map((one) => ({
      ...one,
      isMaybeSent: isSending || sent.some((teacher) => sameCode(teacher, one.TeachId)),
    }));
    if (!isOnline || (own.length && own.every(({ IndxID }) => IndxID))) return own;
    const answer = await patiently(this.ulorService.getEventProgramList(this.school(), programme), undefined);
    if (!answer) this.alertService.refused(undefined); // one can go on, as without network
    const rows = rowsOf(answer);
    return own.length ? withIds(own, rows) : programmeNominations(rows, staff, this.school(), programme);
  }

  async keptOf(programme: Code): Promise<Nomination[]> {
    const rows = await this.database.getExistData('TeacherNominationDB', String(programme), 'NomProgram');
    return rows.map(stored);
  }

  /** All in one step: from then on it is safe on the device. */
  async save(programme: Code, nominations: readonly Nomination[]): Promise<void> {
    const key = String(programme);
    this.saves.set(key, (this.saves.get(key) ?? 0) + 1);
    await this.replace(programme, nominations);
  }

  private replace(programme: Code, nominations: readonly Nomination[]) {
    const place = { NomProgram: String(programme) };
    return this.turns.take(DEVICE, () =>
      this.database.replaceRows('TeacherNominationDB', nominations.map(tableRow), place),
    );
  }

  /** Whether the server accepted what is stored of a programme; undefined when it didn't answer. */
  send(programme: Code, { programmes, staff }: NominationLists): Promise<boolean | undefined> {
    return this.turns.take(String(programme), async () => {
      const saves = this.saves.get(String(programme));
      const own = await this.keptOf(programme);
      const ask = () => this.ulorService.getEventProgramList(this.school(), programme);
      let listed = await ask();
      if (listed && !rowsOf(listed).length) listed = await ask(); // a busy server names nobody, either
      if (!listed) return undefined;
      const records = toSend(own, rowsOf(listed)).map((one) =>
        one.Status === UNSENT ? { ...one, isDisabled: true } : one,
      );
      if (records.length) {
        const teachers = records.map(({ TeachId }) => TeachId);
        await this.unanswered.note(kindOf(programme), teachers); // until their ids are here
        const answer = await this.ulorService.TeacherNominationProgram({ records });
        if (!answer?.dataStatus) return answer && false;
      }
      const answered = await this.ulorService.GetTeacherNominationData(this.school());
      const all = answered?.dataStatus ? answered : undefined; // a busy server refuses, too
      const chosen = programmes.filter(({ value }) => String(value) === String(programme));
      const accepted = all
        ? nominationsOf(rowsOf(all), staff, chosen, this.school())
        : records.map((one) => ({ ...one, Status: ACCEPTED }));
      if (this.saves.get(String(programme)) !== saves) return true;
      await this.replace(programme, accepted);
      if (all) await this.unanswered.settled(kindOf(programme));
      return true;
    });
  }
}
