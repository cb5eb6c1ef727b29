import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService, UNREACHED } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { HealthQuestionsService } from '../screening/health-questions.service';
import { KnownAnswers, KnownAnswersService } from '../screening/known-answers.service';
import { isPhotoText } from '../screening/photo-text';
import { allValid } from '../screening/question-group';
import { KIND } from '../screening/question-master';
import { AnswerChange, revealGap, ScreeningForm } from '../screening/screening-form';
import { HealthScreeningParams, readParams } from '../screening/screening-records';
import { KEPT, ScreeningsService } from '../screening/screenings.service';
import { DynamicHealthFormComponent } from './dynamic-health-form.component';

const NO_QUESTIONS = 'No Data Found';

/** Screens one pupil. */
@Component({
  selector: 'app-bmi-eye-general-screening',
  imports: [UI, DynamicHealthFormComponent],
  templateUrl: './bmi-eye-general-screening.page.html',
  styleUrl: './bmi-eye-general-screening.page.css',
  host: { '(document:visibilitychange)': 'onVisibility()' },
})
export default class BmiEyeGeneralScreeningPage {
  private readonly questions = inject(HealthQuestionsService);
  private readonly screenings = inject(ScreeningsService);
  private readonly knownAnswers = inject(KnownAnswersService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly data = input<string>();
  protected readonly params = computed(() => readParams<HealthScreeningParams>(this.data()));
  protected readonly gender = computed(() => (sameCode(this.params().studentgender, 1) ? 'Male' : 'Female'));
  protected readonly screener = inject(UserSessionService).ulor_username();
  /** Told which page it was left on. */
  protected readonly list = computed(() => {
    const pageId = (this.form()?.page() ?? 0) + 1;
    return withQuery('/tabs/health-studentlist', { data: JSON.stringify({ ...this.params(), pageId }) });
  });

  protected readonly form = signal<ScreeningForm | undefined>(undefined);
  /** What the form began with. */
  private known?: KnownAnswers;
  /** A save was refused: the form says what is missing. */
  protected readonly submitted = signal(false);
  /** Answers were entered that aren't kept yet. */
  private isChanged = false;
  /** Why there is no form. */
  protected readonly problem = signal('');
  protected readonly NO_QUESTIONS = NO_QUESTIONS;

  /** The device keeps those of a new pupil by itself. */
  protected readonly isUnsaved = () => this.isChanged && !!this.known?.isScreened;

  /** For whom the form was made. */
  private shown?: string;
  readonly ionViewWillEnter = onOpened(this.data, async (data) => {
    if (this.form() && this.shown === data) return; // back from another page: the answers stay
    this.shown = data;
    this.begin();
    await this.onSync();
  });

  private begin() {
    this.form.set(undefined);
    this.known = undefined;
    this.isChanged = false;
  }

  constructor() {
    inject(AuthenticationService)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => this.keepBegun());
  }

  /** Whichever way the teacher goes. */
  ionViewWillLeave() {
    return this.keepBegun();
  }

  /** The phone may close the app in the background, also while its camera is open. */
  protected onVisibility() {
    if (document.hidden) void this.keepBegun();
  }

  /** The answers of a new pupil. Those of one who was screened before are stored by "Submit" only. */
  private async keepBegun(): Promise<boolean> {
    if (!this.isChanged || this.known?.isScreened) return true;
    this.isChanged = false;
    const isKept = await this.screenings.keepAnswers(this.params(), this.form()!.allAnswers());
    this.isChanged ||= !isKept;
    return isKept;
  }

  /** Asks for the questions anew. What was entered is in the form again. */
  protected readonly onSync = async () => {
    const pupil = this.params();
    this.problem.set('');
    if (!this.network.isOnline()) {
      this.alertService.warning('Please Connect Network');
      return this.problem.set('Please Connect Network');
    }
    const [isFetched, known] = await Promise.all([
      this.questions.jsonConverter(),
      this.known ?? this.knownAnswers.read(pupil),
    ]);
    if (pupil !== this.params()) return; // another one was opened meanwhile
    if (!isFetched) return this.problem.set('Error While getting Questions');
    if (!known) return this.problem.set(UNREACHED);
    const pages = await this.questions.forPupil(pupil.filters);
    if (!pages.length) return this.problem.set(NO_QUESTIONS);
    this.isChanged ||= !!known.isRefused; // and still not submitted
    this.known = known;
    this.form.set(new ScreeningForm(pages, this.form()?.allAnswers() ?? known.answers));
    this.submitted.set(false);
  };

  protected async answered(change: AnswerChange) {
    const { question, answer, underway } = change.group;
    this.form()!.callFromChildDom(change);
    this.isChanged = true;
    if (question.ques_type !== KIND.photo || !(await this.keepBegun())) return;
    if (!this.isChanged && !underway && isPhotoText(answer())) this.alertService.success(KEPT);
  }

  private open(page: number) {
    this.form()!.open(page);
    this.submitted.set(false);
    this.element.querySelector('ion-content')?.scrollToTop();
  }

  /** The button stays, but what it stands for is another page. */
  private turnTo(page: number) {
    this.open(page);
    afterNextRender(() => this.element.querySelector('h3')?.focus({ preventScroll: true }), {
      injector: this.injector,
    });
  }

  protected readonly navigatePreviousPage = () => this.turnTo(this.form()!.page() - 1);

  /** "Next". */
  protected readonly checkFormValid = async () => {
    const form = this.form()!;
    if (!allValid(form.questions())) return this.refuse('form is invalid');
    this.isChanged ||= !this.known?.isScreened; // the proposed answers are kept, too
    if (await this.keepBegun()) this.turnTo(form.page() + 1);
  };

  /** "Submit". */
  protected readonly saveAll = async () => {
    const [form, pupil] = [this.form()!, this.params()];
    const [gap, answers] = [form.unfinished(), form.answers()];
    if (gap !== undefined && gap !== form.page()) this.open(gap);
    if (gap !== undefined || !answers.length) return this.refuse('Form is invalid');
    this.isChanged = false; // the device has it from now on
    const outcome = await this.screenings.submit(pupil, answers, this.known!.seen);
    this.isChanged = outcome === 'refused' || outcome === 'full';
    if (outcome === 'refused') form.takeKeys(await this.screenings.keptAnswers(pupil));
    if (this.isChanged) return;
    if (outcome === 'done' && this.isInView()) return this.nav.navigateBack(this.list());
    this.begin(); // whoever stays, or comes back, finds what the server has
    if (outcome === 'done') return;
    this.alertService.overtaken();
    await this.onSync();
  };

  private refuse(text: string) {
    this.submitted.set(true);
    this.alertService.warning(text);
    revealGap(this.form()!.questions());
    showFirstGap();
  }
}
