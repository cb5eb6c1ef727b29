import { Component, input, output } from '@angular/core';
import { IONIC } from '../core/ui/ionic';

export type SchemeTab = 'Schemes' | 'Indent' | 'Distribution';

const TABS: { name: SchemeTab; image: string; active?: string }[] = [
  { name: 'Schemes', image: 'schemes', active: 'schemesActive' },
  { name: 'Indent', image: 'indent' },
  { name: 'Distribution', image: 'distribution', active: 'distributionActive' },
];

/** The bar below the header. "Indent" shows the schemes, too. */
@Component({
  selector: 'app-scheme-tabs',
  imports: [IONIC],
  template: `
    @for (tab of tabs; track tab.name) {
      @let isActive = tab.name === active();
      <button type="button" class="ion-activatable" [attr.aria-pressed]="isActive" (click)="picked.emit(tab.name)">
        <img [src]="'assets/images/schemes/' + ((isActive && tab.active) || tab.image) + '.svg'" alt="" />
        {{ tab.name }}
        <ion-ripple-effect />
      </button>
    }
  `,
  styles: `
    :host {
      z-index: 2;
      display: flex;
      flex: none;
      justify-content: center;
      background: #fff;
      box-shadow: 0 1px 4px rgb(20 40 60 / 18%);
    }
    button {
      position: relative;
      display: flex;
      flex: 0 1 240px;
      flex-direction: column;
      gap: 2px;
      align-items: center;
      padding: 8px 4px 6px;
      overflow: hidden;
      font-size: 0.8125rem;
      font-weight: 500;
      color: var(--app-muted);
      background: none;
      border-bottom: 3px solid transparent;
    }
    button[aria-pressed='true'] {
      color: var(--ion-color-primary);
      border-color: var(--ion-color-primary);
    }
    img {
      width: 28px;
      height: 28px;
    }
  `,
})
export class SchemeTabsComponent {
  readonly active = input.required<SchemeTab>();
  readonly picked = output<SchemeTab>();
  protected readonly tabs = TABS;
}
