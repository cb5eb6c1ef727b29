import { inject, Injectable } from '@angular/core';
import { DataService } from '../http/data.service';
import { Row, rowsWithin } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { AppEnvironment } from '../settings/app-environment';
import { KeyValueStoreService } from '../storage/key-value-store.service';
import type { Activity, ClassroomSettings, CommonMaster, OwnClassroom, SavedClassroom } from './assessment';

interface ChosenClasses {
  choice: SavedClassroom;
  /** The next year, or in another school, the server knows better. */
  madeFor: string;
}

/** The files that the assessments need offline: fetched when absent, then kept until the logout. */
@Injectable({ providedIn: 'root' })
export class AssessmentFilesService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);

  /** Fetches what is not there yet; nobody waits for it. */
  fetchAll() {
    this.classroom();
    this.activities();
    this.file('qv_summativeQues', 'question_type_4.json');
    this.file('qv_formativeBQues', this.environment.FormativeJSONLive);
  }

  file<T = Row>(key: string, name: string): Promise<T | undefined> {
    return this.store.fetchOnce(key, () => this.data.getRecord<T>(this.environment.ImgUrl + name));
  }

  /** What pupils can be scored in besides tests. */
  activities(): Promise<Activity[] | undefined> {
    return this.store.fetchOnce('qv_faa_projects', async () => {
      const file = await this.data.getRecord<{ projects: Activity[] }>(
        `${this.environment.ImgUrl}qv_faa_projects.json`,
      );
      return file?.projects;
    });
  }

  master(): Promise<CommonMaster | undefined> {
    return this.file('qv_common_master', 'qv_common_master.json');
  }

  /**
   * The classroom settings: the lists of the master with what this teacher has saved. A choice made on this device in the same
   * school and year counts: the server's file follows late, and learns only of the first one. Null when there are none yet,
   * undefined when that can't be known.
   */
  async classroom(): Promise<ClassroomSettings | null | undefined> {
    const master = await this.master();
    const settings = await this.store.fetchOnce<ClassroomSettings | null>('get_classroom', async () => {
      const own = master && (await this.ownClassroom());
      if (!master || own === undefined) return undefined;
      const kept = await this.store.getData<ChosenClasses>('saved_details');
      const chosen = kept?.madeFor === this.schoolAndYear(master) ? kept.choice : undefined;
      if (!own && !chosen) return null;
      const { academic_year_details, classtype, medium_instruction, subject } = master;
      const told: Partial<OwnClassroom> = own ?? {};
      const { saved_details, sections_based_student_count = [], students_count_list = [] } = told;
      return {
        academic_year_details,
        classtype,
        medium_instruction,
        subject,
        saved_details: chosen ? [chosen] : rowsWithin(saved_details),
        sections_based_student_count,
        students_count_list,
      };
    });
    return settings && { ...settings, saved_details: rowsWithin(settings.saved_details) };
  }

  /** Outlives an expired login. */
  async keepChosen(choice: SavedClassroom) {
    const chosen: ChosenClasses = { choice, madeFor: this.schoolAndYear(await this.master()) };
    await this.store.set('saved_details', chosen);
  }

  private schoolAndYear(master: CommonMaster | undefined): string {
    return [this.session.schoolKey(), master?.academic_year_details?.[0]?.id].join();
  }

  ownClassroom(): Promise<OwnClassroom | null | undefined> {
    return this.data.getFile(`${this.environment.ImgUrl}qv_class_settings_${this.session.ulor_username()}.json`);
  }
}
