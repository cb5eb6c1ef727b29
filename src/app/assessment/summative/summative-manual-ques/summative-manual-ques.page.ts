import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { Code } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { AppVersionCommonComponent } from '../../../core/ui/app-version-common.component';
import { inSteps } from '../../../core/ui/in-steps';
import { sameAddress } from '../../../core/ui/same-address';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { sectionsTaught } from '../../framework/classroom-lists';
import { listQuery } from '../../framework/from-list';
import { samePupil } from '../../framework/offline-queue.service';
import { OpenedClass } from '../../framework/open-class.service';
import { PupilDialogs } from '../../framework/pupil-dialogs.service';
import { AssessmentWindow, inClass, studentOrder } from '../../framework/records';
import { userInfo } from '../../framework/user-info';
import { ManualMarks, MarkPupil, searchall, skippedPupil, withMark } from '../manual-marks';
import { ManualResults } from '../manual-results.service';
import { MarkCardComponent } from './mark-card.component';
import { SummativeClass, summativeType, windowOf } from '../summative-class';

/** Marked in full, or skipped: there is a result. */
const isReady = (pupil: MarkPupil) => pupil.quesStatus === 1 || pupil.isChoolseOne === 1;

/**
 * The marks of a whole section, entered by hand. A tap on a question brings up its marks below; each one chosen leads to
 * the pupil's next question.
 */
@Component({
  selector: 'app-summative-manual-ques',
  imports: [UI, AppVersionCommonComponent, MarkCardComponent],
  templateUrl: './summative-manual-ques.page.html',
  styleUrl: './summative-manual-ques.page.css',
})
export default class SummativeManualQuesPage {
  private readonly apiService = inject(ApiService);
  private readonly files = inject(AssessmentFilesService);
  private readonly session = inject(UserSessionService);
  private readonly results = inject(ManualResults);
  private readonly dialogs = inject(PupilDialogs);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isSame = sameAddress();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  private readonly listed = listQuery();

  protected readonly user = userInfo();
  private readonly opened = new OpenedClass<SummativeClass<MarkPupil>>('Summativeassessmenta');
  protected readonly chosen = this.opened.value;
  private window?: AssessmentWindow;

  /** Undefined until they are read. */
  protected readonly pupils = signal<MarkPupil[] | undefined>(undefined);
  /** Said when nobody is left. */
  protected empty = '';
  protected readonly search = signal('');
  protected readonly shown = computed(() => searchall(this.pupils() ?? [], this.search()));
  protected readonly drawn = inSteps(this.shown, this.search, 6);
  protected readonly isAllAssessed = computed(
    () => !this.pupils()?.some((pupil) => isReady(pupil) || !pupil.isAssessed),
  );
  /** Whose results are on the device. */
  private readonly kept = new WeakSet<MarkPupil>();

  /** The question whose marks are shown. */
  protected readonly asked = signal<{ user_id: Code; place: number } | undefined>(undefined);
  protected readonly marking = computed(() => {
    const asked = this.asked();
    const pupil = this.pupils()?.find((own) => own.user_id === asked?.user_id);
    const question = pupil?.questionList?.[asked!.place];
    return question && { pupil: pupil!, question, place: asked!.place };
  });

  async ionViewWillEnter() {
    if (this.isSame() && this.isUnsaved()) return; // back from another page: the marks stay
    const [settings, chosen] = await Promise.all([
      this.files.classroom(),
      this.opened.read(),
      this.apiService.academicYear(),
    ]);
    this.window = chosen ? await windowOf(this.apiService, chosen) : undefined;
    const about = {
      assess_id: this.window?.id,
      SelectedClass: chosen?.classdata,
      selectedSec: this.selectedSec() ?? sectionsTaught(settings, this.SelectedClass())[0],
    };
    const question_set = this.window?.question_set;
    const pupils = question_set ? chosen!.studentlist.filter((pupil) => inClass(pupil, about)) : [];
    this.empty = pupils.length ? 'All Students assessed!' : '0 students to display';
    this.pupils.set(
      studentOrder(pupils.filter((pupil) => !pupil.isAssessed)).map((pupil) => ({
        ...pupil,
        question_set,
        questionList: pupil.questionset,
      })),
    );
  }

  protected ask(user_id: Code, place: number) {
    this.asked.set({ user_id, place });
    // Once the marks below have taken their room, and the mark before is seen.
    requestAnimationFrame(() =>
      setTimeout(() => this.element.querySelector('[aria-expanded=true]')?.scrollIntoView({ block: 'nearest' })),
    );
  }

  protected checkPassValue(score: number) {
    const { pupil, place } = this.marking()!;
    const marked = withMark(pupil, place, score, this.marks());
    this.change(marked);
    const next = marked.questionList!.findIndex((question) => !question.isChanged);
    if (next < 0) this.asked.set(undefined);
    else this.ask(pupil.user_id, next);
  }

  protected async presentAlertConfirm(pupil: MarkPupil) {
    this.asked.set(undefined);
    const reason = await this.dialogs.presentAlertConfirm(pupil, pupil['cwsn_yn'] === 'Yes');
    if (reason) this.change(skippedPupil(pupil, reason, this.marks()));
  }

  protected readonly finalSubmit = async () => {
    const ready = this.pupils()!.filter(isReady);
    if (!ready.length) {
      this.alertService.warning('Please complete atleast one student');
      return;
    }
    if (!(await this.results.keep(ready))) return;
    for (const pupil of ready) this.kept.add(pupil);
    const refused = await this.results.send(ready);
    if (!refused) return;
    this.search.set('');
    for (const pupil of refused) this.kept.delete(pupil);
    // Who was marked anew meanwhile stays too.
    this.pupils.update((pupils) => pupils!.filter((pupil) => !ready.includes(pupil) || refused.includes(pupil)));
  };

  protected readonly navigateBack = async () => {
    if (this.asked()) {
      this.asked.set(undefined);
      return;
    }
    if (!(await this.mayLeave())) return;
    await this.nav.navigateBack(['/tabs/summative-student', this.listed()]);
  };

  async mayLeave(): Promise<boolean> {
    const text = 'The marks that you have not submitted will be lost.';
    return !this.isUnsaved() || this.alertService.confirm('Leave this page?', text);
  }

  private isUnsaved = () => !!this.pupils()?.some((pupil) => pupil.isChoolseOne && !this.kept.has(pupil));

  private change(pupil: MarkPupil) {
    this.pupils.update((pupils) => pupils!.map((own) => (samePupil(own, pupil) ? pupil : own)));
  }

  private marks = (): ManualMarks => ({
    academic_id: this.apiService.getacadamic_yearid(),
    teacher_id: this.user.value()?.username,
    assessment_type: summativeType(this.apiService),
    udise_code: this.session.udise_code(),
    grade_to_promo: this.window?.grade_to_promo,
    grade_to_no_promo: this.window?.grade_to_no_promo,
  });
}
