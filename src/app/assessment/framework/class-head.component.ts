import { Component, computed, inject, input } from '@angular/core';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';
import { AssessmentWindow, QuestionPaper } from './answers';
import { parsedList } from './records';

/** Above a class's pupils: what is assessed, its question papers, and how far the teacher has come. */
@Component({
  selector: 'app-class-head',
  imports: [UI],
  template: `
    <h2>{{ title() }}</h2>
    @for (paper of papers(); track paper.url) {
      <a class="app-link" [href]="paperBase + paper.url" target="_blank" rel="noopener">
        click to {{ paper.name }} questions pdf
      </a>
    }
    @if (counts(); as counts) {
      <dl>
        @for (line of counts; track line.label) {
          <div>
            <dt>{{ line.label }}</dt>
            <dd>{{ line.count }}</dd>
          </div>
        }
      </dl>
    } @else {
      <p>
        <strong>{{ assessed() }}</strong>
        of {{ total() }} students assessed
      </p>
      <ion-progress-bar [value]="total() ? assessed() / total() : 0" aria-label="Students assessed" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 10px 16px 0;
    }
    h2 {
      margin: 0;
      font-size: 1.125rem;
      font-weight: 600;
      line-height: 1.4;
    }
    .app-link {
      padding: 12px 0;
      text-align: start;
    }
    /* Easy to hit, and yet close to what stands around it. */
    h2 + .app-link {
      margin-top: -8px;
    }
    .app-link + :not(.app-link) {
      margin-top: -6px;
    }
    p {
      margin: 2px 0 4px;
    }
    strong {
      font-size: 1.5rem;
      color: var(--ion-color-primary);
    }
    ion-progress-bar {
      height: 6px;
      border-radius: 3px;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(4, 1fr);
      gap: 8px;
      margin: 4px 0 0;
    }
    dl div {
      display: flex;
      flex-direction: column-reverse;
      justify-content: flex-end;
    }
    dt {
      font-size: 0.75rem;
      line-height: 1.25;
      color: var(--app-muted);
    }
    dd {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 700;
      line-height: 1.2;
      color: var(--ion-color-primary);
    }
  `,
})
export class ClassHeadComponent {
  protected readonly paperBase = inject(AppEnvironment).ImgUrl;

  readonly title = input.required<string>();
  readonly window = input<AssessmentWindow | null>();
  readonly assessed = input(0);
  readonly total = input(0);
  /** In place of how many are assessed. */
  readonly counts = input<{ label: string; count: number }[]>();

  protected readonly papers = computed(() => parsedList<QuestionPaper>(this.window()?.question_url));
}
