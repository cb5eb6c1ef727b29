import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { Code } from '../http/envelope';
import { IONIC } from './ionic';

/** The colours of classes 1 to 10; higher ones begin again. */
const TONES = [
  '#ad413b',
  '#9a5410',
  '#41702a',
  '#1b6d6b',
  '#1f6da9',
  '#4d5fc1',
  '#7a4fb5',
  '#a3418a',
  '#6b5b4b',
  '#51606e',
];

/** A row that opens something: a badge in the colour of its class, what it is, and an arrow. */
@Component({
  selector: 'app-choice-row',
  imports: [IONIC],
  template: `
    <button type="button" class="ion-activatable" [disabled]="closed()" (click)="picked.emit()">
      @if (image(); as image) {
        <img [src]="'assets/images/' + image" alt="" />
      } @else if (badge() ?? classId(); as text) {
        <span class="badge" aria-hidden="true">{{ text }}</span>
      }
      <span class="words">
        <ng-content />
        @if (note(); as note) {
          <small>{{ note }}</small>
        }
      </span>
      @if (!closed()) {
        <ion-icon name="chevron-forward" />
        <ion-ripple-effect />
      }
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      position: relative;
      display: flex;
      gap: 14px;
      align-items: center;
      width: 100%;
      min-height: 60px;
      padding: 10px 12px;
      overflow: hidden;
      font-size: 1rem;
      font-weight: 500;
      line-height: 1.35;
      color: var(--ion-text-color);
      text-align: start;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    .badge {
      display: grid;
      flex: none;
      place-items: center;
      min-width: 38px;
      height: 38px;
      padding: 0 6px;
      font-weight: 700;
      color: var(--tone);
      background: color-mix(in srgb, var(--tone) 14%, #fff);
      border-radius: 10px;
    }
    img {
      flex: none;
      width: 38px;
      height: 38px;
    }
    .words {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    small {
      display: block;
      margin-top: 2px;
      font-size: 0.8125rem;
      font-weight: 400;
      color: var(--app-muted);
    }
    ion-icon {
      flex: none;
      font-size: 20px;
      color: #8593a1;
    }
    button:disabled {
      color: var(--app-muted);
      cursor: default;
      background: #e9eef3;
      box-shadow: none;
    }
    button:disabled .badge {
      color: var(--app-muted);
      background: #dbe3ea;
    }
  `,
  host: { '[style.--tone]': 'tone()' },
})
export class ChoiceRowComponent {
  readonly classId = input<Code>();
  /** What the badge says, when not the class. */
  readonly badge = input<string>();
  /** In place of the badge, under assets/images/. */
  readonly image = input<string>();
  readonly note = input<string>();
  /** Stays readable, and can't be picked. */
  readonly closed = input(false, { transform: booleanAttribute });
  readonly picked = output();

  protected readonly tone = computed(() => TONES[(Number(this.classId()) - 1) % TONES.length] ?? '#1f6da9');
}
