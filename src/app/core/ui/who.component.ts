import { Component, input } from '@angular/core';
import { Code } from '../http/envelope';

/** Whose turn it is: marked `strip`, it stands between a page's header and its content, always in view. */
@Component({
  selector: 'app-who',
  template: `
    <div>
      @if (line(); as line) {
        <small>{{ line }}</small>
      }
      <p>
        <strong [class.long]="('' + name()).length > 24">{{ name() }}</strong>
        @if (number(); as number) {
          <span>({{ number }})</span>
        }
      </p>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      z-index: 2;
      flex: none;
      background: #fff;
      box-shadow: 0 1px 4px rgb(20 40 60 / 18%);
    }
    div {
      max-width: var(--app-width);
      padding: 8px 16px 10px;
      margin: 0 auto;
    }
    small,
    span {
      font-size: 0.875rem;
      color: var(--app-muted);
    }
    p {
      margin: 0;
      line-height: 1.3;
      overflow-wrap: anywhere;
    }
    span {
      display: inline-block;
    }
    strong {
      margin-inline-end: 4px;
      font-size: 1.25rem;
      font-weight: 700;
    }
    /* The page below it needs its room, also with large letters. */
    .long {
      font-size: 1rem;
    }
  `,
})
export class WhoComponent {
  readonly name = input.required<Code>();
  readonly number = input<Code>();
  /** What it is about, as in "Class 3 - Tamil". */
  readonly line = input<string>();
}
