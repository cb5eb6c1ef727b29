import { Component, computed, input } from '@angular/core';
import { PICTURES } from '../ui/file-rule';
import { PdfDialogComponent } from './pdf-dialog.component';
import { PictureComponent } from './picture.component';

/** An uploaded file: a PDF or a picture. */
@Component({
  selector: 'app-view-pdf',
  imports: [PdfDialogComponent, PictureComponent],
  template: `
    <app-pdf-dialog [address]="isPdf() ? image() : undefined">
      @if (isPicture() && image(); as image) {
        <app-picture [address]="image" />
      }
    </app-pdf-dialog>
  `,
})
export default class FileViewerPage {
  readonly image = input<string>();
  readonly extension = input<string>();

  private readonly type = computed(() => this.extension()?.toLowerCase() ?? '');
  protected readonly isPdf = computed(() => this.type() === 'pdf');
  protected readonly isPicture = computed(() => PICTURES.includes(this.type()));
}
