import { afterNextRender, Component, ElementRef, inject, input } from '@angular/core';
import { IONIC } from '../../core/ui/ionic';

/** What the head master is to do, step by step. */
@Component({
  selector: 'app-art-instructions',
  imports: [IONIC],
  template: `
    <h2 lang="ta">{{ heading() }}</h2>
    <ul lang="ta">
      @for (line of lines(); track $index) {
        <li>
          <ion-icon name="checkmark" />
          <span>{{ line }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      padding: 16px;
      margin: 12px;
      scroll-margin: 12px;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    h2 {
      margin: 0 0 16px;
      font-size: 1.0625rem;
      font-weight: 600;
      line-height: 1.5;
    }
    ul {
      display: grid;
      gap: 14px;
      padding: 0;
      margin: 0;
      line-height: 1.6;
      list-style: none;
    }
    li {
      display: flex;
      gap: 10px;
    }
    span {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    ion-icon {
      flex: none;
      margin-top: 2px;
      font-size: 20px;
      color: var(--ion-color-success);
    }
  `,
})
export class InstructionsComponent {
  readonly heading = input.required<string>();
  readonly lines = input.required<readonly string[]>();

  constructor() {
    // The page may have been scrolled.
    const element: HTMLElement = inject(ElementRef).nativeElement;
    afterNextRender(() => element.scrollIntoView());
  }
}
