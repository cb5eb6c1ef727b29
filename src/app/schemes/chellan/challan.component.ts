import { Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { UploadService } from '../../core/files/upload.service';
import { Row } from '../../core/http/envelope';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';

/** The school's copy of a delivery note for bus passes. What is handed over is filled in by hand. */
@Component({
  selector: 'app-challan',
  imports: [UI],
  templateUrl: './challan.component.html',
  styleUrl: './challan.component.css',
})
export class ChallanComponent {
  private readonly uploadService = inject(UploadService);
  protected readonly corporation = inject(AppEnvironment).busCorporation;

  readonly challan = input.required<Row>();
  /** The day on which it is made. */
  readonly date = input.required<string>();
  private readonly block = viewChild.required<ElementRef<HTMLElement>>('block');

  protected readonly download = () => this.uploadService.generatePdf(this.block().nativeElement);
}
