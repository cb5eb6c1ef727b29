import { Component, input } from '@angular/core';
import { PdfDialogComponent } from './pdf-dialog.component';

@Component({
  selector: 'app-view-pdf',
  imports: [PdfDialogComponent],
  template: `
    <app-pdf-dialog [address]="image()" />
  `,
})
export default class ViewPdfPage {
  /** The PDF's address. */
  readonly image = input<string>();
}
