import { Component, computed, inject, input } from '@angular/core';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';
import { AssessmentWindow, listOf } from './records';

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
      padding: 16px 16px 4px;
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
    p {
      margin: 8px 0;
    }
    strong {
      font-size: 2rem;
      color: var(--ion-color-primary);
    }
    ion-progress-bar {
      height: 8px;
      border-radius: 4px;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(132px, 1fr));
      gap: 8px;
      margin: 10px 0 4px;
    }
    dl div {
      display: flex;
      flex-direction: row-reverse;
      gap: 10px;
      align-items: center;
      justify-content: flex-end;
      padding: 8px 12px;
      background: #fff;
      border-radius: 10px;
      box-shadow: var(--app-shadow);
    }
    dt {
      font-size: 0.8125rem;
      line-height: 1.3;
      color: var(--app-muted);
    }
    dd {
      margin: 0;
      font-size: 1.375rem;
      font-weight: 700;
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

  protected readonly papers = computed(() => listOf<{ name: string; url: string }>(this.window()?.question_url));
}
