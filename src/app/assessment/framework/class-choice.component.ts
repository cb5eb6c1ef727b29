import { Component, inject, input } from '@angular/core';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { patiently } from '../../core/feedback/patiently';
import { Code } from '../../core/http/envelope';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { AssessmentWindow } from './answers';
import { isOpen } from './records';

/** A class, as a rule with a subject, and the window in which it is assessed. */
export interface ClassChoice {
  text: string;
  window: AssessmentWindow;
  /** Whatever the window's dates say. */
  closed?: boolean;
}

/** Nobody is held longer (ms) by a class that doesn't come. */
const PATIENCE = 30_000;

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
          [note]="isClosed(row) && !row.closed ? closedNote() : undefined"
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
  private readonly isInView = inView();
  private isHeld = false;
  private latest?: object;

  readonly rows = input.required<readonly T[]>();
  /** Said below a class whose window isn't open today. */
  readonly closedNote = input<string>();
  /**
   * Opens the class. What it waits for may come after the teacher has left the page or picked another class: then it isn't
   * asked for any more.
   */
  readonly open = input.required<(row: T, isAsked: () => boolean) => Promise<unknown>>();

  protected classOf = (row: T): Code => row.window.class;
  protected isClosed = (row: T) => row.closed || !isOpen(row.window);

  protected async pick(row: T) {
    if (this.isHeld) return; // a second tap, before the overlay was there
    this.isHeld = true;
    const pick = (this.latest = {});
    const opening = this.open()(row, () => this.latest === pick && this.isInView());
    await this.loader.during(() => patiently(opening, undefined, PATIENCE)).finally(() => (this.isHeld = false));
  }
}
