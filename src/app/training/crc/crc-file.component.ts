import { Component, inject, input } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { CrcService } from './crc.service';

/** A file of the meeting, to be opened outside the app. */
@Component({
  selector: 'app-crc-file',
  imports: [UI],
  template: `
    <span>{{ name() }}</span>
    <app-icon-action name="View" icon="cloud-download" [run]="open" />
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      align-items: center;
      margin-bottom: 8px;
    }
    span {
      flex: 1;
      overflow-wrap: anywhere;
    }
  `,
})
export class CrcFileComponent {
  private readonly crc = inject(CrcService);
  readonly name = input<string>();
  protected readonly open = () => this.crc.onDownloadPdf(this.name());
}
