import { Component, computed, input, output } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { MarkPupil } from '../manual-marks';

/** A pupil with a place for the mark of each question. A component of its own: a mark draws only its pupil anew. */
@Component({
  selector: 'app-mark-card',
  imports: [UI],
  templateUrl: './mark-card.component.html',
  styleUrl: './mark-card.component.css',
})
export class MarkCardComponent {
  readonly pupil = input.required<MarkPupil>();
  /** The place of the question whose marks are shown. */
  readonly asked = input<number>();
  readonly ask = output<number>();
  readonly skip = output();

  protected readonly status = computed(() => statusOf(this.pupil()));
}

function statusOf(pupil: MarkPupil): { text: string; mark: string } {
  if (pupil.quesStatus === 1) return { text: 'Completely filled', mark: 'green' };
  if (pupil.quesStatus === 2) return { text: 'Partially filled', mark: 'yellow' };
  const reason = pupil.isSkipped && `${pupil.status_of_assessed}`.replaceAll('_', ' ');
  return { text: reason || 'Not yet filled', mark: 'yellow' };
}
