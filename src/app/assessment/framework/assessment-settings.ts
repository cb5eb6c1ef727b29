import { inject, signal, WritableSignal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ClassroomSettings, CommonMaster, SavedClassroom } from '../../core/api/assessment';
import { AssessmentFilesService } from '../../core/api/assessment-files.service';
import { DataService } from '../../core/http/data.service';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { AssessmentWindow } from './answers';
import {
  ClassEntry,
  KeptSchool,
  mediaInOrder,
  MediumEntry,
  savedClasses,
  SchoolPupil,
  SubjectEntry,
  subjectsAndClasses,
  withAllSections,
} from './classroom-lists';
import { parsedList, rowsInFile } from './records';

/** The settings half of the assessment client: when which assessment is open, and what the teacher can choose from. */
export abstract class AssessmentSettings {
  protected readonly data = inject(DataService);
  protected readonly environment = inject(AppEnvironment);
  protected readonly session = inject(UserSessionService);
  protected readonly store = inject(KeyValueStoreService);
  private readonly files = inject(AssessmentFilesService);
  private readonly alertCtrl = inject(AlertController);
  private readonly nav = inject(NavController);

  readonly get_Appsetting = signal<AssessmentWindow[]>([]);
  readonly qv_app_settings_report = signal<AssessmentWindow[]>([]);
  readonly qv_common_master = signal<CommonMaster | undefined>(undefined);
  readonly classes = signal<ClassEntry[]>([]);
  readonly subjects = signal<SubjectEntry[]>([]);
  readonly classTypeArray = signal<string[]>([]);
  /** The class type last chosen on the classroom details page. */
  readonly classTypeSelected = signal('multigrade');
  readonly mediumOfInstructionsArray = signal<MediumEntry[]>([]);
  /** The saved choice that the classroom details page starts from. */
  readonly classroomDetails = signal<ClassroomSettings['saved_details']>([]);

  private year: Code;

  constructor() {
    // The next login may be another teacher's.
    inject(AuthenticationService).ended.subscribe(() => {
      this.classes.set([]);
      this.subjects.set([]);
      this.classroomDetails.set([]);
      this.qv_common_master.set(undefined);
      this.get_Appsetting.set([]);
      this.year = undefined;
    });
  }

  getacadamic_yearid = () => this.year;
  setacadamic_yearid(id: Code) {
    this.year = id;
  }

  /** The same, also for a page that was opened before the menu has read it. */
  async academicYear(): Promise<Code> {
    this.year ??= (await this.files.master())?.academic_year_details?.[0]?.id;
    return this.year;
  }

  /**
   * Loads the windows of the baseline and the summative assessment, and puts them into `get_Appsetting`. Undefined when they
   * can't be had.
   */
  async getAppsetting() {
    const windows = await this.windows('get_Appsetting', `${this.environment.ImgUrl}qv_app_settings.json`);
    if (windows) this.get_Appsetting.set(windows);
    return windows;
  }

  /** The windows of the formative and co-scholastic assessments; undefined when they can't be had. */
  formativeWindows() {
    return this.windows('get_Appsetting_formative', this.environment.qv_app_setting_fa_b);
  }

  /** The pupils of classes 1 to 5, fetched once and kept. */
  readonly pupilList = oneAtATime(async (): Promise<KeptSchool | undefined> => {
    const kept = await this.store.getData<KeptSchool>('allStdList');
    if (kept) return kept;
    const name = `${this.environment.dataCdnUrl}korva_attd_${this.session.school()}`;
    const [pupils, school] = await Promise.all([1, 2].map((n) => this.data.getRecord<Row>(`${name}_${n}.json`)));
    if (!pupils || !school) return undefined;
    const list: KeptSchool = {
      allStdList: (rowsWithin(pupils['studentlist']) as SchoolPupil[]).filter(
        (pupil) => Number(pupil.class_studying_id) < 6,
      ),
      classList: rowsWithin(school['classlist']) as KeptSchool['classList'],
      students_count_list: rowsWithin(school['students_count_list']) as KeptSchool['students_count_list'],
    };
    if (list.allStdList.length) await this.store.set('allStdList', list);
    return list;
  });

  /**
   * Loads what the class selections need and builds their lists anew, with nothing chosen. A teacher who has not said
   * yet which classes are theirs is led to the classroom details, as long as `mayLead()` allows it.
   */
  async getClassRoomDetails(mayLead?: () => boolean) {
    const report = this.windows('qv_app_settings_report', `${this.environment.ImgUrl}qv_app_settings_report.json`);
    report.then((windows) => windows && this.qv_app_settings_report.set(windows));
    if (!(await this.buildLists())) return;
    const settings = await this.files.classroom();
    this.classroomDetails.set(settings?.saved_details ?? []);
    const [saved] = this.classroomDetails();
    if (saved) {
      saved.class = JSON.stringify(withAllSections(saved.class, this.classes()));
      await this.store.set('get_classroom', { get_classroom: settings });
    }
    // The lists are ready: nobody waits for the settings of the reports.
    void report.then(async (windows) => {
      if (!mayLead?.()) return;
      if (!windows || !settings) await this.JsonAlertConfirmExit('Please update class room details', mayLead);
      else if (!saved) await this.nav.navigateForward('/tabs/classroom-details');
    });
  }

  /** Builds the lists and lets the teacher fill in the classroom details. */
  async getClassRoomDetails1(mayLead: () => boolean) {
    await this.buildLists();
    if (mayLead()) await this.nav.navigateForward('/tabs/classroom-details');
  }

  async JsonAlertConfirmExit(message: string, mayLead: () => boolean) {
    const alert = await this.alertCtrl.create({
      header: 'Warning !!',
      message,
      cssClass: 'versionAlert',
      buttons: [{ text: 'Okay', role: 'okay' }],
      backdropDismiss: false,
    });
    await alert.present();
    if ((await alert.onDidDismiss()).role === 'okay') await this.getClassRoomDetails1(mayLead);
  }

  onClassTypeSelection(classType: string) {
    this.classTypeSelected.set(classType);
  }

  onMediumOfInstructionSelection(medium: string) {
    flip(this.mediumOfInstructionsArray, (row) => row.medium === medium);
  }

  onClassSelection(class_id: string) {
    flip(this.classes, (row) => row.class_id === class_id);
  }

  onSubjectSelection(subject: string) {
    flip(this.subjects, (row) => row.subject === subject);
  }

  /** Chooses the named sections of a class, and no others. */
  selectedClassChoice(class_id: string, names: readonly string[]) {
    const chosen = (row: ClassEntry) =>
      row.section.map((section) => ({ ...section, isSelected: names.includes(section.name) }));
    this.classes.update((rows) =>
      rows.map((row) => (row.class_id === class_id ? { ...row, section: chosen(row) } : row)),
    );
  }

  /** Marks what the teacher has saved; what was chosen before stays chosen. */
  chooseSaved(saved: Partial<SavedClassroom>) {
    const media = parsedList<Code>(saved.medium_instruction);
    const subjects = parsedList<Code>(saved.subject);
    const classes = savedClasses(saved.class);
    const among = (id: Code, ids: Code[]) => ids.some((own) => sameCode(own, id));
    mark(this.mediumOfInstructionsArray, (row) => among(row.medium_id, media));
    mark(this.subjects, (row) => among(row.id, subjects));
    this.classes.update((rows) =>
      rows.map((row) => {
        const own = classes.find((entry) => sameCode(entry.class, row.class));
        if (!own) return row;
        const names = own.section.map((section) => section.name);
        const section = row.section.map((s) => ({ ...s, isSelected: s.isSelected || names.includes(s.name) }));
        return { ...row, section, isSelected: true };
      }),
    );
  }

  /** The file may be empty, as between school years: then the next visit asks again. */
  private async windows(key: string, address: string): Promise<AssessmentWindow[] | undefined> {
    const windows = await this.store.fetchOnce<AssessmentWindow[] | null>(key, async () => {
      const file = await this.data.getRecord<AssessmentWindow[] | { records?: AssessmentWindow[] }>(address);
      const rows = rowsInFile(file);
      return file === undefined ? undefined : rows.length ? rows : null;
    });
    return windows === null ? [] : windows;
  }

  /** False when there is nothing yet to build them from. */
  private async buildLists(): Promise<boolean> {
    const [master, pupils] = await Promise.all([this.files.master(), this.pupilList()]);
    if (!master || !pupils) return false;
    this.qv_common_master.set(master);
    this.classTypeArray.set(master.classtype);
    this.mediumOfInstructionsArray.set(mediaInOrder(master.medium_instruction));
    const year = master.academic_year_details?.[0];
    if (year) this.setacadamic_yearid(year.id);
    const { subjects, classes } = subjectsAndClasses(master, pupils.students_count_list);
    this.subjects.set(subjects);
    this.classes.set(classes);
    return true;
  }
}

function flip<T extends { isSelected: boolean }>(rows: WritableSignal<T[]>, test: (row: T) => boolean) {
  rows.update((list) => {
    const place = list.findIndex(test);
    return list.map((row, i) => (i === place ? { ...row, isSelected: !row.isSelected } : row));
  });
}

function mark<T extends { isSelected: boolean }>(rows: WritableSignal<T[]>, test: (row: T) => boolean) {
  rows.update((list) => list.map((row) => (test(row) ? { ...row, isSelected: true } : row)));
}
