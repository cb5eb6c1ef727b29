import { Component, inject, input } from '@angular/core';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { Code } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { AssessmentWindow, isOpen } from './records';

/** A class, as a rule with a subject, and the window in which it is assessed. */
export interface ClassChoice {
  text: string;
  window: AssessmentWindow;
  /** Whatever the window's dates say. */
  closed?: boolean;
}

/** What the teacher can assess: a row for each class and subject. Those that aren't open today are grey. */
@Component({
  selector: 'app-class-choice',
  imports: [UI],
  template: `
    <div class="app-choices">
      @for (row of rows(); track row.window.id) {
        <app-choice-row
          [classId]="classOf(row)"
          [closed]="isClosed(row)"
          [note]="isClosed(row) ? closedNote() : undefined"
          (picked)="pick(row)"
        >
          {{ row.text }}
        </app-choice-row>
      }
    </div>
  `,
})
export class ClassChoiceComponent<T extends ClassChoice> {
  private readonly loader = inject(LoaderOverlayService);
  private opening = false;

  readonly rows = input.required<readonly T[]>();
  /** Said below a class that isn't open. */
  readonly closedNote = input<string>();
  /** Opens the class; meanwhile nothing else can be tapped. */
  readonly open = input.required<(row: T) => Promise<unknown>>();

  protected classOf = (row: T): Code => row.window.class;
  protected isClosed = (row: T) => row.closed || !isOpen(row.window);

  protected async pick(row: T) {
    if (this.opening) return; // a second tap, before the overlay was there
    this.opening = true;
    await this.loader.during(() => this.open()(row)).finally(() => (this.opening = false));
  }
}
