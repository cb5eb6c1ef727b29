import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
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
    const kept = (await this.database.getDataLocalDB('SELECT * FROM ProgramListDB'))?.rows ?? [];
    const list: Row[] = kept.length
      ? kept
      : ((await this.files.getJson('sch_programs_mapp_json_list.json'))?.['list'] ?? []);
    if (!kept.length && list.length) {
      await this.database.replaceRows(
        'ProgramListDB',
        list.map(({ value, label }) => [null, value, label]),
      );
    }
    return list.length ? list.map(({ value, label }) => ({ value, label })) : undefined;
  }

  private async checkLocalTeacherList(): Promise<TeacherRow[] | undefined> {
    const kept = (await this.database.getDataLocalDB('SELECT * FROM TeacherListDB'))?.rows ?? [];
    if (kept.length || !this.school()) return kept.length ? (kept as TeacherRow[]) : undefined;
    const file = await this.files.getJson(`school_profile_info_data_${this.school()}.json`);
    const staff: Row[] | undefined = file?.['teacherlist'];
    if (!staff) return undefined;
    await this.database.replaceRows(
      'TeacherListDB',
      staff.map((row) => [
        null,
        row['Designation'],
        row['teacher_id'],
        row['teacher_name'],
        row['Date'],
        row['Status'],
        row['gender'],
      ]),
    );
    return staff as TeacherRow[];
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
