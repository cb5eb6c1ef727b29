import { Component, input, viewChild } from '@angular/core';
import { DialogComponent } from '../ui/dialog.component';
import { IONIC } from '../ui/ionic';
import { PdfComponent } from './pdf.component';

/** A PDF with its zoom buttons; without an address, whatever the dialog holds in its place. */
@Component({
  selector: 'app-pdf-dialog',
  imports: [IONIC, DialogComponent, PdfComponent],
  template: `
    <app-dialog heading="View Pdf" [unsaved]="unsaved()">
      @if (address(); as address) {
        <app-pdf [address]="address" />
      }
      <ng-content />
      <ion-footer>
        <ion-button fill="clear" aria-label="Zoom out" [disabled]="!address()" (click)="pdf()?.zoomBy(-0.1)">
          <ion-icon slot="icon-only" name="remove" />
        </ion-button>
        <ion-button fill="clear" aria-label="Zoom in" [disabled]="!address()" (click)="pdf()?.zoomBy(0.1)">
          <ion-icon slot="icon-only" name="add" />
        </ion-button>
        <ng-content select="[footer]" />
      </ion-footer>
    </app-dialog>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-footer {
      display: flex;
      flex-wrap: wrap;
      column-gap: 32px;
      justify-content: center;
    }
  `,
})
export class PdfDialogComponent {
  /** As of the dialog. */
  readonly unsaved = input<() => boolean>(() => false);
  readonly address = input<string>();
  protected readonly pdf = viewChild(PdfComponent);
  private readonly dialog = viewChild.required(DialogComponent);

  close() {
    return this.dialog().close();
  }
}
