import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { HealthQuestionsService, PupilPage } from '../screening/health-questions.service';
import { isPhotoText } from '../screening/photo-text';
import {
  allValid,
  calcBmi,
  findeyeDoc,
  flat,
  generatePost,
  QuestionGroup,
  questionGroups,
  revealGap,
  StoredAnswer,
  withAnswers,
} from '../screening/question-group';
import { HealthScreeningParams, readParams } from '../screening/screening-records';
import { ScreeningsService } from '../screening/screenings.service';
import { AnswerChange, DynamicHealthFormComponent } from './dynamic-health-form.component';

/** Answers to the first question after which nothing more is asked. */
const NOT_SCREENED = ['1', '2'];
const SCREENED = '3';

const UNREACHED = 'Unable to connect to the server.  Please try after some time.';

const HEIGHT_AND_WEIGHT = [14, 15];

/** Screens one pupil, page by page. The answers of a page stay in the form when it is left. */
@Component({
  selector: 'app-bmi-eye-general-screening',
  imports: [UI, DynamicHealthFormComponent],
  templateUrl: './bmi-eye-general-screening.page.html',
  styleUrl: './bmi-eye-general-screening.page.css',
})
export default class BmiEyeGeneralScreeningPage {
  private readonly questions = inject(HealthQuestionsService);
  private readonly screenings = inject(ScreeningsService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly nav = inject(NavController);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly data = input<string>();
  protected readonly params = computed(() => readParams<HealthScreeningParams>(this.data()));
  protected readonly screener = inject(UserSessionService).ulor_username();

  /** What was known of the pupil before this visit. */
  private known: StoredAnswer[] = [];
  /** For whom the form was made. */
  private shown?: string;
  protected readonly pages = signal<PupilPage[]>([]);
  /** The questions of each page that was opened in this visit. */
  private readonly forms = signal<readonly (readonly QuestionGroup[])[]>([]);
  protected readonly page = signal(0);
  protected readonly form = computed(() => this.forms()[this.page()]);
  protected readonly submitted = signal(false);
  /** Why there is no form. */
  protected readonly problem = signal('');

  private readonly home = computed(() => this.forms()[0]?.[0]?.answer());
  protected readonly isLast = computed(
    () => this.page() === this.pages().length - 1 || (this.page() === 0 && this.home() !== SCREENED),
  );

  ionViewWillEnter() {
    if (this.shown !== this.data() || !this.form()) return this.onSync();
    return undefined; // back from another page: the answers stay
  }

  /** Asks for the questions anew. What was entered is in the form again. */
  protected readonly onSync = async () => {
    const [data, pupil] = [this.data(), this.params()];
    if (this.shown !== data) this.forms.set([]);
    this.problem.set('');
    if (!this.network.isOnline()) {
      this.alertService.warning('Please Connect Network');
      return this.problem.set('Please Connect Network');
    }
    const isOpen = !!this.form();
    const [isFetched, known] = await Promise.all([
      this.questions.jsonConverter(),
      isOpen ? this.known : this.screenings.knownAnswers(pupil),
    ]);
    if (data !== this.data()) return; // another pupil was opened meanwhile
    if (!isFetched || !known) return this.problem.set(UNREACHED);
    const pages = await this.questions.forPupil(pupil.filters);
    this.known = withAnswers(known, this.forms().flat());
    this.shown = data;
    this.pages.set(pages);
    this.forms.set([]);
    if (pages.length) this.open(0);
    else this.problem.set('No Data Found');
  };

  protected refresh() {
    return this.loader.during(this.onSync);
  }

  protected open(page: number) {
    if (!this.forms()[page]) {
      const form = questionGroups(this.pages()[page].questions, this.known);
      findeyeDoc(form);
      this.forms.update((forms) => [...forms, form]);
    }
    this.page.set(page);
    this.submitted.set(false);
    this.element.querySelector('ion-content')?.scrollToTop();
  }

  protected readonly previous = () => this.open(this.page() - 1);

  protected callFromChildDom({ group, list }: AnswerChange) {
    findeyeDoc(this.form());
    if (HEIGHT_AND_WEIGHT.includes(group.question.controlName)) calcBmi(list);
  }

  /** "Next". The answers of a pupil who was screened before are stored by "Submit" only. */
  protected readonly checkFormValid = async () => {
    if (!allValid(this.form())) return this.refuse('form is invalid');
    const pupil = this.params();
    const isKept =
      sameCode(pupil.status, 1) ||
      (await this.screenings.keepAnswers(pupil, withAnswers(this.known, this.forms().flat())));
    if (isKept) this.open(this.page() + 1);
  };

  /** "Submit". */
  protected readonly saveAll = async () => {
    const groups = this.forms().flat();
    const answers = generatePost(groups);
    const gap = NOT_SCREENED.includes(String(this.home())) ? -1 : this.forms().findIndex((form) => !allValid(form));
    if (gap >= 0) this.open(gap);
    if (gap >= 0 || !answers.length) return this.refuse('Form is invalid');
    if (await this.screenings.submit(this.params(), answers)) await this.goBack();
    else await this.takeKeys(groups);
  };

  /** Photos that have arrived all the same needn't go again. */
  private async takeKeys(groups: readonly QuestionGroup[]) {
    const kept = await this.screenings.keptAnswers(this.params());
    for (const { question, answer } of flat(groups).filter((group) => isPhotoText(group.answer()))) {
      const row = kept.find(({ Qid }) => sameCode(Qid, question.controlName));
      if (row) answer.set(row['ResChar']);
    }
  }

  private refuse(text: string) {
    this.submitted.set(true);
    this.alertService.warning(text);
    revealGap(this.form());
    afterNextRender(() => showFirstGap(), { injector: this.injector });
  }

  protected readonly goBack = () => {
    const data = JSON.stringify({ ...this.params(), pageId: this.page() + 1 });
    return this.nav.navigateBack('/tabs/health-studentlist', { queryParams: { data } });
  };
}
