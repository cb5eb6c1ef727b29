import { Component, computed, input, viewChild } from '@angular/core';
import { Code } from '../http/envelope';
import { PdfDialogComponent } from './pdf-dialog.component';
import { PdfReactionsComponent } from './pdf-reactions.component';

@Component({
  selector: 'app-view-pdf',
  imports: [PdfDialogComponent, PdfReactionsComponent],
  template: `
    <app-pdf-dialog #dialog [address]="image()" [unsaved]="hasComment">
      @if (module() === 'mycourses') {
        <app-pdf-reactions footer [document]="document()" (saved)="dialog.close()" />
      }
    </app-pdf-dialog>
  `,
})
export default class ViewPdfPage {
  /** The PDF's address. */
  readonly image = input<string>();
  readonly pdfName = input<string>();
  /** Which pages opened it: "mycourses" asks the reader for an opinion. */
  readonly module = input<string>();
  readonly grade = input<Code>();
  readonly unit = input<Code>();
  readonly period = input<Code>();

  private readonly reactions = viewChild(PdfReactionsComponent);
  protected readonly hasComment = () => !!this.reactions()?.comment();

  protected readonly document = computed(() => ({
    pdfName: this.pdfName(),
    grade: this.grade(),
    unit: this.unit(),
    period: this.period(),
  }));
}
