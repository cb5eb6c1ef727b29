/*
 * Holds the language chosen for the forms and draws the two buttons that switch it. The choice
 * lives in one root signal, which the buttons and `text` both read, so a change reaches whatever
 * is rendered from them. It is also stored on the device, but comes back only when `read` is
 * called.
 */
import { Component, inject, Injectable, signal } from '@angular/core';
import { Row, sameCode } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';

const ENGLISH = 1;
const TAMIL = 2;

/** In which language the forms speak. All their pages share it. */
@Injectable({ providedIn: 'root' })
export class FormLanguage {
  private readonly store = inject(KeyValueStoreService);
  /**
   * English until `read` or `change` sets it.
   */
  readonly langstatus = signal(ENGLISH);

  async read() {
    const kept = await this.store.getData('languageValue');
    // Anything stored other than Tamil's code, or nothing at all, falls back to English.
    this.langstatus.set(sameCode(kept, TAMIL) ? TAMIL : ENGLISH);
  }

  change(language: number) {
    // The signal is set first and the write isn't awaited, so the display doesn't wait for
    // storage.
    this.langstatus.set(language);
    this.store.insertData_Replace('languageValue', language);
  }

  /** The Tamil of a field stands beside it, its name ending in "_t". What has none is better read in English. */
  readonly text = (row: Row, field: string): string =>
    (this.langstatus() === TAMIL && row[`${field}_t`]) || (row[field] ?? '');
}

@Component({
  selector: 'app-form-language',
  template: `
    @for (choice of choices; track choice.language) {
      <button
        type="button"
        [attr.aria-label]="choice.name"
        [attr.aria-pressed]="language.langstatus() === choice.language"
        (click)="language.change(choice.language)"
      >
        {{ choice.letter }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 4px;
      margin-inline-end: 4px;
    }
    button {
      width: 44px;
      height: 44px;
      font-size: 1.125rem;
      font-weight: 600;
      color: #fff;
      background: none;
      border-radius: 50%;
    }
    [aria-pressed='true'] {
      color: var(--ion-color-primary);
      background: #fff;
    }
  `,
})
export class FormLanguageComponent {
  protected readonly language = inject(FormLanguage);
  protected readonly choices = [
    { language: ENGLISH, letter: 'E', name: 'English' },
    { language: TAMIL, letter: 'த', name: 'தமிழ்' },
  ];
}
