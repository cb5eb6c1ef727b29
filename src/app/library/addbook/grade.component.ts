import { Component } from '@angular/core';
import { sameCode } from '../../core/http/envelope';
import { ValueControl } from '../../core/ui/value-control';
import { GRADES } from './book-record';

/** The grade band that a book suits, one button for each. */
@Component({
  selector: 'app-grade',
  template: `
    @for (grade of grades; track grade.code) {
      <button
        type="button"
        class="app-control"
        [attr.aria-pressed]="isChosen(grade.code)"
        [disabled]="disabled()"
        (click)="change(grade.code)"
      >
        {{ grade.label }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 10px;
    }
    button {
      justify-content: center;
      font-weight: 500;
    }
    [aria-pressed='true'] {
      color: #fff;
      background: var(--ion-color-primary);
      border-color: var(--ion-color-primary);
    }
  `,
})
export class GradeComponent extends ValueControl<string | number> {
  protected readonly grades = GRADES;
  protected readonly isChosen = (code: number) => sameCode(this.value(), code);
}
