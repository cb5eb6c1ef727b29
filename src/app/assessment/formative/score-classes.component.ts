import { Component, input } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { ClassChoiceComponent } from '../framework/class-choice.component';
import { ScoreClasses } from './score-classes';

/** The page of a choice of classes. */
@Component({
  selector: 'app-score-classes',
  imports: [UI, ClassChoiceComponent],
  template: `
    <app-page [heading]="classes().plan.heading" [back]="classes().plan.back">
      @if (classes().windows() === null) {
        <app-retry [run]="classes().load" />
      } @else if (classes().rows().length) {
        <app-class-choice
          closedNote="Will be enable on date of exam"
          [rows]="classes().rows()"
          [open]="classes().open"
        />
      } @else if (classes().windows()) {
        <p class="app-empty">Subjects will be enable on date of exam</p>
      }
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    .app-empty {
      color: var(--ion-color-danger);
    }
  `,
})
export class ScoreClassesComponent {
  readonly classes = input.required<ScoreClasses<any>>();
}
