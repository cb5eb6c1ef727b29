import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, ElementRef, inject, input, linkedSignal, signal } from '@angular/core';
import { Code, sameCode } from '../http/envelope';
import { DialogComponent } from './dialog.component';
import { IONIC } from './ionic';

/** An option may carry more fields. */
export interface PickerOption {
  label: string;
  value: Code;
  /** Can be read, not chosen. */
  disabled?: boolean;
  color?: string;
}

/** Two options may have one code: then their names tell which one was chosen. A page may know a choice by another name. */
export function isChoice(option: PickerOption, chosen: PickerOption, options: readonly PickerOption[] = []): boolean {
  const isNamed = ({ label, value }: PickerOption) => sameCode(value, chosen.value) && label === chosen.label;
  return isNamed(option) || (sameCode(option.value, chosen.value) && !options.some(isNamed));
}

/** An option may have no name. */
export const nameOf = ({ label }: PickerOption) => label || '–';

/** A long list grows as it is scrolled. */
const STEP = 60;

/** As many as the months: nobody has to search for one of them. */
const SHORT = 12;
export const isShort = (options: readonly PickerOption[] | undefined) => (options?.length ?? 0) <= SHORT;

/**
 * The list behind a picker: a short one is a sheet, a long one a page with search. It closes with the option, or the
 * options, that were chosen.
 */
@Component({
  selector: 'app-picker-dialog',
  imports: [IONIC, DialogComponent, NgTemplateOutlet],
  template: `
    <ng-template #list>
      <div role="listbox" [attr.aria-label]="heading()" [attr.aria-multiselectable]="multiple()">
        @for (option of found().slice(0, count()); track $index) {
          <button
            type="button"
            role="option"
            [attr.aria-selected]="isChosen(option)"
            [disabled]="option.disabled"
            [style.color]="option.color"
            (click)="tap(option)"
          >
            <span>{{ nameOf(option) }}</span>
            @if (isChosen(option)) {
              <ion-icon name="checkmark" />
            }
          </button>
        }
      </div>
      @if (options() && !found().length) {
        <p class="app-empty">No Data Found</p>
      }
    </ng-template>

    @if (isShort()) {
      <h2>{{ heading() }}</h2>
      <div class="short"><ng-container [ngTemplateOutlet]="list" /></div>
      <div class="buttons">
        <ion-button fill="clear" (click)="close()">Dismiss</ion-button>
        @if (multiple()) {
          <ion-button (click)="close(chosen())">Ok</ion-button>
        }
      </div>
    } @else {
      <app-dialog [heading]="heading()">
        <ion-searchbar placeholder="Search" (ionInput)="search.set($event.detail.value ?? '')" />
        <ng-container [ngTemplateOutlet]="list" />
        <ion-infinite-scroll [disabled]="count() >= found().length" (ionInfinite)="more($event.target)">
          <ion-infinite-scroll-content />
        </ion-infinite-scroll>
        @if (multiple()) {
          <ion-footer>
            <ion-button expand="block" (click)="close(chosen())">Ok</ion-button>
          </ion-footer>
        }
      </app-dialog>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-searchbar {
      position: sticky;
      top: 0;
      z-index: 1;
      --background: #fff;
      background: var(--ion-background-color);
    }
    h2 {
      padding: 18px 16px 10px;
      margin: 0;
      font-size: 1.0625rem;
      font-weight: 600;
      line-height: 1.35;
    }
    .short {
      overflow-y: auto;
      border-top: 1px solid var(--ion-background-color);
    }
    .buttons {
      display: flex;
      gap: 8px;
      justify-content: flex-end;
      padding: 6px 12px calc(6px + var(--ion-safe-area-bottom, 0px));
    }
    .buttons ion-button {
      min-width: 88px;
    }
    button {
      display: flex;
      gap: 12px;
      align-items: center;
      width: 100%;
      min-height: 52px;
      padding: 12px 16px;
      font-size: 1rem;
      line-height: 1.35;
      color: inherit;
      text-align: start;
      background: #fff;
      border-bottom: 1px solid var(--ion-background-color);
    }
    span {
      flex: 1;
      overflow-wrap: anywhere;
    }
    [aria-selected='true'] {
      font-weight: 500;
      color: var(--ion-color-primary);
    }
    button:disabled {
      color: var(--app-muted);
      background: #eef2f6;
    }
    ion-icon {
      flex: none;
      font-size: 22px;
    }
  `,
})
export class PickerDialogComponent {
  readonly heading = input.required<string>();
  readonly options = input.required<readonly PickerOption[] | undefined>();
  readonly multiple = input(false);
  readonly selected = input<readonly PickerOption[]>([]);

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly search = signal('');
  protected readonly chosen = linkedSignal(() => this.selected());
  protected readonly found = computed(() => {
    const words = this.search().toLowerCase().split(/\s+/);
    return (this.options() ?? []).filter(({ label }) => {
      const text = String(label).toLowerCase();
      return words.every((word) => text.includes(word));
    });
  });
  protected readonly count = linkedSignal({ source: this.found, computation: () => STEP });

  protected readonly nameOf = nameOf;
  protected readonly isShort = computed(() => isShort(this.options()));

  protected close(choice?: PickerOption | readonly PickerOption[]) {
    return this.element.closest('ion-modal')!.dismiss(choice);
  }

  protected isChosen(option: PickerOption) {
    return this.chosen().some((chosen) => isChoice(option, chosen, this.options()));
  }

  protected tap(option: PickerOption) {
    if (!this.multiple()) return this.close(option);
    const others = this.chosen().filter((chosen) => !isChoice(option, chosen, this.options()));
    return this.chosen.set(others.length < this.chosen().length ? others : [...others, option]);
  }

  protected more(scroll: HTMLIonInfiniteScrollElement) {
    this.count.update((count) => count + STEP);
    scroll.complete();
  }
}
