import { Component, computed, inject, input } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { PupilDialogs, SkipReason } from './pupil-dialogs.service';
import { Sitting } from './sitting';

/** What a teacher taps to answer; the pictures of a question are only looked at. */
const ANSWERS = 'ion-radio, app-stars, app-picker, app-photo, [aria-pressed]';

/** The frame of every page that records one pupil: whose turn it is, a way to skip, and the button that goes on. */
@Component({
  selector: 'app-recording',
  imports: [UI],
  host: { '(click)': 'take($event)' },
  template: `
    <app-page [heading]="heading()" [under]="under()" [backTo]="sitting().before()" [unsaved]="sitting().isUnsaved">
      <app-who strip [name]="pupil().name" [number]="pupil().user_id" [line]="line()" />
      @if (note(); as note) {
        <p class="app-note">{{ note }}</p>
      }
      <app-action class="app-inset" color="danger" fill="outline" free [run]="presentAlertConfirm">
        SKIP TO NEXT STUDENT&nbsp;&gt;&gt;
      </app-action>
      <div [inert]="sitting().isSaving()"><ng-content /></div>
      <ion-footer>
        @if (ready()) {
          <app-action free [run]="goOn">{{ button() }}</app-action>
        }
      </ion-footer>
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class RecordingComponent {
  private readonly dialogs = inject(PupilDialogs);

  readonly heading = input.required<string>();
  readonly under = input<Code>();
  /** Says what is assessed, above the pupil's name. */
  readonly line = input<string>();
  readonly note = input<string>();
  readonly sitting = input.required<Sitting<any, any>>();
  protected readonly pupil = computed(() => this.sitting().pupil()!);
  /** Offers the third reason for skipping. */
  readonly cwsn = input(true);
  readonly button = input('SUBMIT ANSWER');
  /** Whether there is something to submit. */
  readonly ready = input(true);
  readonly submit = input.required<() => Promise<unknown>>();
  readonly skip = input.required<(reason: SkipReason) => Promise<unknown>>();
  private isBusy = false;

  protected take({ target }: Event) {
    if ((target as Element).closest(ANSWERS)) this.sitting().answer();
  }

  protected readonly goOn = this.alone(() => this.submit()());

  protected readonly presentAlertConfirm = this.alone(async () => {
    const reason = await this.dialogs.presentAlertConfirm(this.pupil(), this.cwsn());
    if (reason) await this.skip()(reason);
  });

  /** While a pupil is being saved, the other button is ignored too: nobody is skipped who was just assessed. */
  private alone(task: () => Promise<unknown>) {
    return async () => {
      if (this.isBusy) return;
      this.isBusy = true;
      await task().finally(() => (this.isBusy = false));
    };
  }
}
