import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { sameCode } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';
import { JsonService } from '../../core/school/json.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { inSteps } from '../../core/ui/in-steps';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { AssignedService } from '../screening/assigned.service';
import {
  isOf,
  ListedPupil,
  OTHER_CLASSES,
  PupilToScreen,
  SectionChoice,
  stdFilter,
  withSummaries,
} from '../screening/pupil-list';
import { ACCEPTED, HealthScreeningParams, HealthScreeningSummary, readParams } from '../screening/screening-records';
import { ScreeningsService } from '../screening/screenings.service';
import { SummariesService } from '../screening/summaries.service';

/** The pupils of a section whom the teacher screens, and how far that is. What waits on the device is sent from here. */
@Component({
  selector: 'app-health-studentlist',
  imports: [UI],
  templateUrl: './health-studentlist.page.html',
  styleUrl: './health-studentlist.page.css',
})
export default class HealthStudentlistPage {
  private readonly session = inject(UserSessionService);
  private readonly db = inject(SqliteDbService);
  private readonly jsonService = inject(JsonService);
  private readonly isInView = inView();
  private readonly assigned = inject(AssignedService);
  private readonly summariesService = inject(SummariesService);
  protected readonly screenings = inject(ScreeningsService);
  private readonly ownLists = inject(OwnListsService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  /** The section as JSON. Without it the plain parameters count. */
  readonly data = input<string>();
  readonly schoolid = input<string>();
  readonly class = input<string>();
  readonly section = input<string>();
  readonly menu = input<string>();

  protected readonly of = computed((): SectionChoice => {
    const data = this.data();
    if (data !== undefined) return readParams(data);
    return { schoolid: this.schoolid(), class: this.class(), section: this.section(), menu: this.menu() };
  });
  protected readonly name = computed(() => `Class ${classLabel(this.of().class)} - ${this.of().section}`);

  /** Back from a pupil the list shows again, also by the phone's button, which leads to the address of the summary. */
  protected readonly isSummary = linkedSignal(() => sameCode(this.of().id, 1));
  protected readonly onSummary = () => this.isSummary.set(true);
  protected readonly onBack = () =>
    this.nav.navigateBack(['/tabs/health-classlist'], { queryParams: { Id: 1, menu: this.of().menu } });

  /** Of the section: they stay in view while they are read again, as after every pupil. */
  protected readonly pupils = linkedSignal<string, PupilToScreen[] | undefined>({
    source: this.name,
    computation: () => undefined,
  });
  private readonly summaries = signal<HealthScreeningSummary[]>([]);
  /** Until the section's first answer nobody would seem to be screened. */
  protected readonly isCounted = linkedSignal({ source: this.name, computation: () => false });
  protected readonly list = computed(() => withSummaries(this.pupils() ?? [], this.summaries()));
  /** The rows that are drawn by now. */
  protected readonly shown = inSteps(this.list, this.name);
  protected readonly screened = computed(() => this.list().filter(({ status }) => status).length);
  /** Why there is no list. */
  protected readonly problem = signal<'' | 'unreached' | 'Class Teacher Not Found' | 'No Data Found'>('');

  constructor() {
    effect(() => {
      this.screenings.changes();
      untracked(() => this.pupils() && this.getLocalScrnList());
    });
  }

  ionViewWillEnter() {
    return this.load();
  }

  protected readonly load = async () => {
    this.problem.set('');
    const of = this.of();
    if (this.network.isOnline() && !(await this.jsonService.listsAreThere())) return this.problem.set('unreached');
    if (!this.isInView()) return; // left while they were loading
    const [teacher] = await this.db.getExistData('schoolteacherlist', this.session.ulor_username(), 'teacher_id');
    if (!teacher) {
      this.alertService.error('Class Teacher Not Found');
      return this.problem.set('Class Teacher Not Found');
    }
    const pupils = of.class ? await this.checkLocalDBStudents(of) : [];
    if (of !== this.of()) return; // another section was opened meanwhile
    if (!pupils?.length) return this.problem.set(pupils ? 'No Data Found' : 'unreached');
    this.pupils.set(stdFilter(pupils, of.class, teacher['gender']));
    await this.getLocalScrnList();
    const count = () => {
      if (of === this.of()) this.isCounted.set(true);
    };
    // An older list counts until then. What only waits here may be of another section.
    if (this.summaries().some(({ serverSts }) => serverSts === ACCEPTED)) count();
    await this.ownLists
      .have(
        `screened-${of.class}-${of.section}`,
        async () => this.summaries().some((row) => isOf(row, of)),
        async () => this.network.isOnline() && !!(await this.takeServerList()),
      )
      .finally(count);
  };

  /** Undefined when they can't be had. */
  private async checkLocalDBStudents({
    schoolid,
    class: classId,
    section,
    menu,
  }: SectionChoice): Promise<PupilToScreen[] | undefined> {
    if (menu === OTHER_CLASSES) return this.assigned.pupils(schoolid, classId, section);
    const sql = 'SELECT * FROM Student WHERE Stud_ClsID = ? AND SECTION = ?';
    const pupils = (await this.db.getDataLocalDB(sql, [classId, section]))?.rows as PupilToScreen[] | undefined;
    if (pupils && !pupils.length && this.isInView()) {
      this.alertService.error('Please Sync Student List');
      this.nav.navigateForward('/tabs/attendance/sync-settings', { replaceUrl: true });
    }
    return pupils;
  }

  private async getLocalScrnList() {
    this.summaries.set(await this.summariesService.read(this.of()));
  }

  private async takeServerList() {
    const answer = await this.summariesService.refresh(this.of());
    if (answer?.dataStatus) await this.getLocalScrnList();
    return answer;
  }

  protected readonly getLatestScrnDetails = async () => {
    const answer = await this.takeServerList();
    if (!answer?.dataStatus) this.alertService.refused(answer);
  };

  protected onEyeScreening(pupil: ListedPupil) {
    const { schoolid, class: classId, section, menu } = this.of();
    const data: HealthScreeningParams = {
      schoolid,
      class: classId,
      section,
      studentname: pupil.StudNam,
      studentid: pupil.studentid,
      status: pupil.status,
      studentgender: pupil.Gendr,
      menu,
      pageId: 1,
      filters: { class: String(classId), gender: String(pupil.Gendr) },
    };
    const queryParams = { data: JSON.stringify(data) };
    return this.nav.navigateForward(['/tabs/bmi-eye-general-screening'], { queryParams });
  }

  protected syncStudent(pupil: ListedPupil) {
    return this.screenings.sync({ ...this.of(), studentid: pupil.studentid, studentname: pupil.StudNam });
  }
}
