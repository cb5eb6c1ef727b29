import { Component, inject, input } from '@angular/core';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UI } from '../../core/ui/ui';
import { CrcService } from './crc.service';

/** A file of the meeting, to be opened outside the app. */
@Component({
  selector: 'app-crc-file',
  imports: [UI],
  template: `
    @if (name()) {
      <button type="button" class="app-control" (click)="open()">
        <span>{{ name() }}</span>
        <ion-icon name="cloud-download" />
      </button>
    }
  `,
  styles: `
    button {
      margin-bottom: 8px;
      color: var(--ion-color-primary);
    }
  `,
})
export class CrcFileComponent {
  private readonly crc = inject(CrcService);
  readonly name = input<string>();
  protected readonly open = oneAtATime(() => this.crc.onDownloadPdf(this.name()));
}
