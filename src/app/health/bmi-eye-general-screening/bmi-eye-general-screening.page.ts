import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService, UNREACHED } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { HealthQuestionsService } from '../screening/health-questions.service';
import { allValid, StoredAnswer } from '../screening/question-group';
import { KIND } from '../screening/question-master';
import { AnswerChange, revealGap, ScreeningForm } from '../screening/screening-form';
import { HealthScreeningParams, readParams } from '../screening/screening-records';
import { ScreeningsService } from '../screening/screenings.service';
import { SummariesService } from '../screening/summaries.service';
import { DynamicHealthFormComponent } from './dynamic-health-form.component';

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
  private readonly summaries = inject(SummariesService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly nav = inject(NavController);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly data = input<string>();
  protected readonly params = computed(() => readParams<HealthScreeningParams>(this.data()));
  /** The pupil was screened before, even if the list that led here could not say so. */
  private readonly isKnown = computed(() => sameCode(this.params().status, 1) || this.hasServerAnswers());
  private readonly hasServerAnswers = signal(false);
  protected readonly gender = computed(() => (sameCode(this.params().studentgender, 1) ? 'Male' : 'Female'));
  protected readonly screener = inject(UserSessionService).ulor_username();

  protected readonly form = signal<ScreeningForm | undefined>(undefined);
  /** For whom it was made. */
  private shown?: string;
  /** A save was refused: the form says what is missing. */
  protected readonly submitted = signal(false);
  /** Answers were entered that aren't kept yet. */
  private isUnsaved = false;
  /** Why there is no form. */
  protected readonly problem = signal('');

  async ionViewWillEnter() {
    if (this.form() && this.shown === this.data()) return; // back from another page: the answers stay
    this.form.set(undefined);
    this.isUnsaved = false;
    await this.onSync();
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
    if (!this.isUnsaved || this.isKnown()) return true;
    this.isUnsaved = false;
    const isKept = await this.screenings.keepAnswers(this.params(), this.form()!.allAnswers());
    this.isUnsaved ||= !isKept;
    return isKept;
  }

  /** Asks for the questions anew. What was entered is in the form again. */
  protected readonly onSync = async () => {
    const [data, pupil] = [this.data(), this.params()];
    this.problem.set('');
    if (!this.network.isOnline()) {
      this.alertService.warning('Please Connect Network');
      return this.problem.set('Please Connect Network');
    }
    const [isFetched, known] = await Promise.all([
      this.questions.jsonConverter(),
      this.form() ? [] : this.knownAnswers(pupil),
    ]);
    if (data !== this.data()) return; // another pupil was opened meanwhile
    if (!isFetched) return this.problem.set('Error While getting Questions');
    if (!known) return this.problem.set(UNREACHED);
    const pages = await this.questions.forPupil(pupil.filters);
    if (!pages.length) return this.problem.set('No Data Found');
    this.form.set(new ScreeningForm(pages, this.form()?.allAnswers() ?? known));
    this.shown = data;
    this.submitted.set(false);
  };

  /** Undefined when earlier ones may be out of reach: the defaults must not take their place. */
  private async knownAnswers(pupil: HealthScreeningParams) {
    const known = await this.screenings.knownAnswers(pupil);
    if (pupil === this.params()) this.hasServerAnswers.set(!!known?.isSaved);
    if (known) return known.answers;
    const isNew = !this.isKnown() && (await this.summaries.isNew(pupil));
    return isNew ? ((await this.screenings.keptAnswers(pupil)) as StoredAnswer[]) : undefined;
  }

  /** By hand: the page holds still meanwhile. */
  protected readonly refresh = () => this.loader.during(this.onSync);

  protected answered(change: AnswerChange) {
    this.form()!.callFromChildDom(change);
    this.isUnsaved = true;
    if (change.group.question.ques_type === KIND.photo) void this.keepBegun();
  }

  private open(page: number) {
    this.form()!.open(page);
    this.submitted.set(false);
    this.element.querySelector('ion-content')?.scrollToTop();
  }

  protected readonly navigatePreviousPage = () => this.open(this.form()!.page() - 1);

  /** "Next". */
  protected readonly checkFormValid = async () => {
    const form = this.form()!;
    if (!allValid(form.questions())) return this.refuse('form is invalid');
    this.isUnsaved ||= !this.isKnown(); // the proposed answers are kept, too
    if (await this.keepBegun()) this.open(form.page() + 1);
  };

  /** "Submit". */
  protected readonly saveAll = async () => {
    const [form, pupil] = [this.form()!, this.params()];
    const [gap, answers] = [form.unfinished(), form.answers()];
    if (gap !== undefined && gap !== form.page()) this.open(gap);
    if (gap !== undefined || !answers.length) return this.refuse('Form is invalid');
    this.isUnsaved = false; // what is on its way stays as it is
    const mayGoOn = await this.loader.during(() => this.screenings.submit(pupil, answers));
    this.isUnsaved = !mayGoOn;
    if (mayGoOn === false) form.takeKeys(await this.screenings.keptAnswers(pupil));
    if (mayGoOn && this.element.checkVisibility()) await this.goBack(); // not when the teacher is elsewhere by now
  };

  private refuse(text: string) {
    this.submitted.set(true);
    this.alertService.warning(text);
    revealGap(this.form()!.questions());
    showFirstGap();
  }

  /** The answers of a pupil who was screened before aren't kept by themselves. */
  async mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.isUnsaved && this.isKnown());
  }

  protected readonly goBack = async () => {
    if (!(await this.mayLeave())) return;
    const data = JSON.stringify({ ...this.params(), pageId: (this.form()?.page() ?? 0) + 1 });
    await this.nav.navigateBack(['/tabs/health-studentlist'], { queryParams: { data } });
  };
}
