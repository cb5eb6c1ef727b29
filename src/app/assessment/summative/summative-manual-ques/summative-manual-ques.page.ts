import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { Code } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { AppVersionCommonComponent } from '../../../core/ui/app-version-common.component';
import { inSteps } from '../../../core/ui/in-steps';
import { onOpened } from '../../../core/ui/on-opened';
import { UI } from '../../../core/ui/ui';
import { AssessmentWindow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { sectionsTaught } from '../../framework/classroom-lists';
import { listAddress } from '../../framework/from-list';
import { OpenedClass } from '../../framework/open-class.service';
import { PupilDialogs } from '../../framework/pupil-dialogs.service';
import { inClass, studentOrder } from '../../framework/records';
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
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  protected readonly list = listAddress('/tabs/summative-student');

  protected readonly user = userInfo();
  private readonly opened = new OpenedClass<SummativeClass<MarkPupil>>('Summativeassessmenta');
  protected readonly chosen = this.opened.value;
  /** Undefined until it is read. */
  protected readonly window = signal<AssessmentWindow | null | undefined>(undefined);
  private readonly section = signal<string | undefined>(undefined);

  /** The whole section. It follows what is learnt meanwhile, such as the questions of a class that was opened without. */
  private readonly listed = computed(() => {
    const [chosen, window] = [this.chosen(), this.window()];
    const question_set = window?.question_set;
    if (!chosen || !question_set) return [];
    const about = { assess_id: window.id, SelectedClass: chosen.classdata, selectedSec: this.section() };
    const pupils = chosen.studentlist.filter((pupil) => inClass(pupil, about));
    return studentOrder(pupils).map((pupil) => ({ ...pupil, question_set, questionList: pupil.questionset }));
  });
  /** Who was marked or skipped here, by the pupil's number; null once the result has arrived. */
  private readonly entered = signal<ReadonlyMap<string, MarkPupil | null>>(new Map());
  protected readonly pupils = computed(() =>
    this.listed().flatMap((pupil): MarkPupil[] => {
      const own = this.entered().get(String(pupil.user_id));
      return own ? [own] : own === null || pupil.isAssessed ? [] : [pupil];
    }),
  );
  /** Said when nobody is left. */
  protected readonly empty = computed(() =>
    this.listed().length ? 'All Students assessed!' : '0 students to display',
  );
  protected readonly search = signal('');
  protected readonly shown = computed(() => searchall(this.pupils(), this.search()));
  protected readonly drawn = inSteps(this.shown, this.search, 6);
  protected readonly isAllAssessed = computed(
    () => !this.pupils().some((pupil) => isReady(pupil) || !pupil.isAssessed),
  );
  /** Whose results are on the device. */
  private readonly kept = new WeakSet<MarkPupil>();

  /** The question whose marks are shown. */
  protected readonly asked = signal<{ user_id: Code; place: number } | undefined>(undefined);
  protected readonly marking = computed(() => {
    const asked = this.asked();
    const pupil = this.pupils().find((own) => own.user_id === asked?.user_id);
    const question = pupil?.questionList?.[asked!.place];
    if (!question) return undefined;
    // No mark moves under the finger when the next question has more of them, or fewer.
    const most = pupil!.questionList!.map((own) => own.dropDwnOpns).sort((a, b) => b.length - a.length)[0];
    return { pupil: pupil!, question, place: asked!.place, options: question.dropDwnOpns.length ? most : [] };
  });

  readonly ionViewWillEnter = onOpened(
    () => [this.SelectedClass(), this.selectedSec()],
    async ([SelectedClass, selectedSec]) => {
      this.entered.set(new Map());
      const [settings, chosen] = await Promise.all([
        this.files.classroom(),
        this.opened.read(),
        this.apiService.academicYear(),
      ]);
      this.section.set(selectedSec ?? sectionsTaught(settings, SelectedClass)[0]);
      this.window.set((chosen && (await windowOf(this.apiService, chosen))) ?? null);
    },
  );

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
    const next = marked.questionList!.findIndex(({ isChanged, dropDwnOpns }) => !isChanged && dropDwnOpns.length);
    if (next < 0) this.asked.set(undefined);
    else this.ask(pupil.user_id, next);
  }

  protected async presentAlertConfirm(pupil: MarkPupil) {
    this.asked.set(undefined);
    const reason = await this.dialogs.presentAlertConfirm(pupil, pupil.cwsn_yn === 'Yes');
    if (reason) this.change(skippedPupil(pupil, reason, this.marks()));
  }

  protected readonly finalSubmit = async () => {
    const ready = this.pupils().filter(isReady);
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
    const arrived = ready.filter((pupil) => this.pupils().includes(pupil) && !refused.includes(pupil));
    this.enter(...arrived.map(({ user_id }) => [String(user_id), null] as const));
  };

  /** The way back closes the marks first. */
  protected readonly toMarks = computed(() => this.asked() && (() => this.asked.set(undefined)));

  protected readonly isUnsaved = () => [...this.entered().values()].some((pupil) => pupil && !this.kept.has(pupil));

  private change(pupil: MarkPupil) {
    this.enter([String(pupil.user_id), pupil]);
  }

  private enter(...changes: (readonly [string, MarkPupil | null])[]) {
    this.entered.update((entered) => new Map([...entered, ...changes]));
  }

  private marks = (): ManualMarks => ({
    academic_id: this.apiService.getacadamic_yearid(),
    teacher_id: this.user.value()?.username,
    assessment_type: summativeType(this.apiService),
    udise_code: this.session.udise_code(),
    grade_to_promo: this.window()?.grade_to_promo,
    grade_to_no_promo: this.window()?.grade_to_no_promo,
  });
}
