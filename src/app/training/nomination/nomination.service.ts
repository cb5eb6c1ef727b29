import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { StoredFilesService } from '../stored-files.service';
import {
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
  nominations: readonly Nomination[];
}

const kindOf = (programme: Code) => `nominations/${programme}`;

/** Keeps a school's nominations on the device and sends them, one save of a programme after the other. */
@Injectable({ providedIn: 'root' })
export class NominationService {
  private readonly ulorService = inject(UlorService);
  private readonly database = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly files = inject(StoredFilesService);
  private readonly session = inject(UserSessionService);
  private readonly unanswered = inject(UnansweredService);
  private readonly turns = new Turns<string>();
  /** How often each programme was saved: an answer to an earlier save must not replace what was saved since. */
  private readonly saves = new Map<string, number>();

  readonly school = () => this.session.school_id();

  /** Nothing when something is neither here nor to be had. */
  async read(): Promise<NominationLists | undefined> {
    const programmes = await this.checkProgramList();
    const staff = programmes && (await this.checkLocalTeacherList());
    if (!programmes || !staff) return undefined;
    const kept = await this.kept();
    return { programmes, staff, nominations: kept.length ? kept : await this.fetchAll(programmes, staff) };
  }

  private async checkProgramList(): Promise<PickerOption[] | undefined> {
    const areThere = await this.ownLists.have('programmes', this.isKept('ProgramListDB'), async () => {
      const list: Row[] = (await this.files.getJson('sch_programs_mapp_json_list.json'))?.['list'] ?? [];
      const rows = list.map(({ value, label }) => [null, value, label]);
      if (rows.length) await this.database.replaceRows('ProgramListDB', rows);
      return rows.length > 0;
    });
    const kept = areThere && (await this.database.getDataLocalDB('SELECT * FROM ProgramListDB'))?.rows;
    return kept ? kept.map(({ value, label }) => ({ value, label })) : undefined;
  }

  private isKept = (table: Table) => () => this.database.checkDataExists(table);

  private async checkLocalTeacherList(): Promise<TeacherRow[] | undefined> {
    const fields = ['Designation', 'teacher_id', 'teacher_name', 'Date', 'Status', 'gender'];
    const areThere = await this.ownLists.have('staff', this.isKept('TeacherListDB'), async () => {
      const file = this.school()
        ? await this.files.getJson(`school_profile_info_data_${this.school()}.json`)
        : undefined;
      const staff: Row[] | undefined = file?.['teacherlist'];
      const rows = staff?.map((row) => [null, ...fields.map((field) => row[field])]);
      if (rows) await this.database.replaceRows('TeacherListDB', rows);
      return !!rows;
    });
    const kept = areThere && (await this.database.getDataLocalDB('SELECT * FROM TeacherListDB'))?.rows;
    return kept ? (kept as TeacherRow[]) : undefined;
  }

  async kept(): Promise<Nomination[]> {
    return ((await this.database.getDataLocalDB('SELECT * FROM TeacherNominationDB'))?.rows ?? []).map(stored);
  }

  private async fetchAll(programmes: readonly PickerOption[], staff: readonly TeacherRow[]) {
    const answer = await this.ulorService.GetTeacherNominationData(this.school());
    const nominations = nominationsOf(rowsOf(answer), staff, programmes, this.school());
    if (nominations.length) await this.database.replaceRows('TeacherNominationDB', nominations.map(tableRow));
    return nominations;
  }

  /** A programme's nominations: the device's own or, when it has none, the server's. Without network none. */
  async ofProgramme(programme: Code, staff: readonly TeacherRow[], isOnline: boolean): Promise<Nomination[]> {
    const sent = (await this.unanswered.sent<Code[]>(kindOf(programme))) ?? [];
    const own = (await this.keptOf(programme)).map((one) => ({
      ...one,
      isMaybeSent: sent.some((teacher) => sameCode(teacher, one.TeachId)),
    }));
    if (!isOnline || (own.length && own.every(({ IndxID }) => IndxID))) return own;
    const rows = rowsOf(await this.ulorService.getEventProgramList(this.school(), programme));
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
    return this.database.replaceRows('TeacherNominationDB', nominations.map(tableRow), {
      NomProgram: String(programme),
    });
  }

  /** Whether the server accepted what is stored of a programme; undefined when it didn't answer. */
  send(programme: Code, { programmes, staff }: NominationLists): Promise<boolean | undefined> {
    return this.turns.take(String(programme), async () => {
      const saves = this.saves.get(String(programme));
      const own = await this.keptOf(programme);
      const listed = await this.ulorService.getEventProgramList(this.school(), programme);
      if (!listed) return undefined;
      const records = toSend(own, rowsOf(listed)).map((one) =>
        one.Status === UNSENT ? { ...one, isDisabled: true } : one,
      );
      const teachers = records.map(({ TeachId }) => TeachId);
      const post = () => this.ulorService.TeacherNominationProgram({ records });
      const answer = records.length ? await this.unanswered.send(kindOf(programme), teachers, post) : listed;
      if (!answer) return undefined;
      if (records.length && !answer.dataStatus) return false;
      const all = await this.ulorService.GetTeacherNominationData(this.school());
      const accepted = nominationsOf(
        rowsOf(all),
        staff,
        programmes.filter(({ value }) => String(value) === String(programme)),
        this.school(),
      );
      if (this.saves.get(String(programme)) === saves) await this.replace(programme, accepted);
      return true;
    });
  }
}
