/*
 * Lets the teacher narrow the monthly tests down by term and month and opens the question papers
 * of the one picked. Loading fills `windows`, and the options and the visible rows are computed
 * from it together with the two selections. The assessment type has to be stored before loading,
 * because the request and the filter on its answer both read it through monthlyType.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../../core/feedback/loader-overlay.service';
import { sameCode } from '../../../core/http/envelope';
import { MONTHS } from '../../../core/ui/day';
import { UI } from '../../../core/ui/ui';
import { AssessmentWindow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { accepted, parsedList } from '../../framework/records';
import { SelectComponent } from '../../framework/select.component';
import { userInfo } from '../../framework/user-info';
import { choices, monthOf } from '../../framework/window-choices';
import { monthlyType, monthlyWindows } from '../monthly-windows';
import { termKey, termsOf } from '../summative-class';

/** Leads by term and month to the question papers of the monthly tests. */
@Component({
  selector: 'app-monthly-summative',
  imports: [UI, SelectComponent],
  template: `
    <app-page heading="MONTHLY SUMMATIVE" back="/tabs/menu">
      @if (windows(); as windows) {
        <p class="app-note">Note : Please enter the students individual score for their project</p>
        <div class="when app-beside">
          <app-select label="Select Term" [options]="terms()" [value]="term()" (chosen)="term.set($event)" />
          <app-select label="Select Month" [options]="months()" [value]="month()" (chosen)="onSelectMonth($event)" />
        </div>
        <div class="app-choices">
          @for (window of shown(); track window.id) {
            <app-choice-row [classId]="window.class" (picked)="Onnextnavigate(window)">
              {{ window.assessment_name }}
            </app-choice-row>
          }
        </div>
        @if (!windows.length) {
          <p class="app-empty">No Data Found</p>
        }
      } @else if (failed()) {
        <app-retry [run]="load" />
      }
    </app-page>
  `,
  styles: `
    .when {
      padding: 16px 12px 4px;
    }
  `,
})
export default class MonthlySummativePage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly nav = inject(NavController);
  private readonly user = userInfo();

  /** The assessment type. */
  readonly id = input<string>();

  /**
   * Undefined while loading or after a failure, an empty list when the server has no monthly
   * window: only the latter shows "No Data Found".
   */
  protected readonly windows = signal<AssessmentWindow[] | undefined>(undefined);
  protected readonly failed = signal(false);

  protected readonly term = signal<string | undefined>(undefined);
  /** The month is chosen within a term: its list stays until a month of another term is chosen. */
  private readonly chosen = signal<{ term?: string; month?: string }>({});
  /**
   * After month 7 was chosen in term 1, switching to term 2 empties the month field while the rows
   * of term 1 stay; going back to term 1 shows month 7 again.
   */
  protected readonly month = computed(() => (this.chosen().term === this.term() ? this.chosen().month : undefined));

  protected readonly terms = computed(() => termsOf(this.windows() ?? []));
  /**
   * Follows the term field at once, unlike the rows below. The value stays as monthOf gives it,
   * since `shown` compares it with `===`; only the label needs a number.
   */
  protected readonly months = computed(() =>
    choices(this.ofTerm(this.term()), monthOf).map((value) => ({ value, label: MONTHS[Number(value)] })),
  );
  /**
   * Filters by the term stored with the month, not by the term field, so the rows change only when
   * a month is picked. Windows without an id are left out; the template tracks the rows by it.
   */
  protected readonly shown = computed(() =>
    this.ofTerm(this.chosen().term).filter((window) => window.id && monthOf(window) === this.chosen().month),
  );

  ionViewWillEnter() {
    // Without an id in the route the type stored earlier remains in use, or the default of
    // monthlyType if there is none.
    if (this.id() !== undefined) this.apiService.setdataassessed_typemonthlyid(this.id());
    return this.loader.during(this.load);
  }

  /**
   * An arrow function in a field, so that `this` still holds when the loader or the retry element
   * calls it.
   */
  protected readonly load = async () => {
    // Cleared before the first await, so that neither old rows nor the retry element show
    // meanwhile, and no selection outlives the windows it was made from.
    this.windows.set(undefined);
    this.failed.set(false);
    this.term.set(undefined);
    this.chosen.set({});
    const user = await this.apiService.user();
    // The user is awaited first because the request needs the school; these two don't depend on
    // each other and run together. A refused classroom answer is only reported and doesn't keep
    // the windows from showing.
    const [answer, classroom] = await Promise.all([
      monthlyWindows(this.apiService, user?.school_id),
      this.apiService.classroomOnServer(),
    ]);
    if (classroom && !accepted(classroom)) this.alertService.refused({ message: classroom.msg });
    this.failed.set(!answer);
    const type = monthlyType(this.apiService);
    // Without an answer this stays undefined, which lets the template reach its `failed` branch;
    // an empty list would hide the retry.
    this.windows.set(answer && parsedList(answer.records).filter((row) => sameCode(row.assessment_type, type)));
  };

  protected onSelectMonth(month: string) {
    this.chosen.set({ term: this.term(), month });
  }

  protected Onnextnavigate(window: AssessmentWindow) {
    return this.nav.navigateForward(['/tabs/monthly-summative-assessment'], {
      queryParams: {
        class: window.class,
        subject: window.subject,
        schoolid: this.user.value()?.school_id,
        term: window.term,
        weekofyear: window.week_of_year,
      },
    });
  }

  /**
   * Initialised after the computed signals that call it. That works because a computed runs when
   * it is first read, not when it is created; reading one in a field initialiser further up would
   * fail.
   */
  private ofTerm = (term: string | undefined) => (this.windows() ?? []).filter((window) => termKey(window) === term);
}
