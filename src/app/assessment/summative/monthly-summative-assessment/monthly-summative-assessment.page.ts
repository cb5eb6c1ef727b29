/*
 * Shows the question papers of one monthly test as links to PDFs. On entering the page the windows
 * are fetched anew, the one that fits the class, subject, term and week in the inputs is picked,
 * and its question_url is parsed into the papers. When no answer came, the retry element runs the
 * same load again.
 */
import { Component, inject, input, signal } from '@angular/core';
import { LoaderOverlayService } from '../../../core/feedback/loader-overlay.service';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { UI } from '../../../core/ui/ui';
import { QuestionPaper } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { findWindow, parsedList } from '../../framework/records';
import { monthlyType, monthlyWindows } from '../monthly-windows';

/** The question papers of a monthly test. */
@Component({
  selector: 'app-monthly-summative-assessment',
  imports: [UI],
  template: `
    <app-page heading="MONTHLY SUMMATIVE ASSESSMENT" back="/tabs/monthly-summative">
      @if (papers(); as papers) {
        <p class="app-note">Note : Please click subject to download PDF</p>
        @for (paper of papers; track $index) {
          <a class="app-link" target="_blank" rel="noopener" [href]="paperBase + paper.url">
            click to {{ paper.name }} questions pdf
          </a>
        } @empty {
          <p class="app-empty">No Data Found</p>
        }
      } @else if (failed()) {
        <app-retry [run]="load" />
      }
    </app-page>
  `,
})
export default class MonthlySummativeAssessmentPage {
  private readonly apiService = inject(ApiService);
  private readonly loader = inject(LoaderOverlayService);
  /**
   * Put directly in front of the paper's url, with no separator added between the two.
   */
  protected readonly paperBase = inject(AppEnvironment).ImgUrl;

  /**
   * These five names are the query parameters that Onnextnavigate of the monthly summative page
   * sets, so both sides have to be renamed together.
   */
  readonly class = input<string>();
  readonly subject = input<string>();
  readonly schoolid = input<string>();
  readonly term = input<string>();
  readonly weekofyear = input<string>();

  /**
   * Undefined until a list was read, which keeps "No Data Found" for a list that is really empty.
   * The template asks for it before `failed`, so papers read earlier stay visible when a later
   * load gets no answer.
   */
  protected readonly papers = signal<QuestionPaper[] | undefined>(undefined);
  protected readonly failed = signal(false);

  ionViewWillEnter() {
    return this.loader.during(this.load);
  }

  protected readonly load = async () => {
    const answer = await monthlyWindows(this.apiService, this.schoolid());
    this.failed.set(!answer);
    if (!this.apiService.succeeded(answer)) return;
    const window = findWindow(parsedList(answer.records), {
      assessment_type: monthlyType(this.apiService),
      class: this.class(),
      subject: this.subject(),
      term: this.term(),
      week_of_year: this.weekofyear(),
    });
    this.papers.set(parsedList<QuestionPaper>(window?.question_url));
  };
}
