import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import type { BusPassChallan } from '../../core/api/schemes';
import { UploadService } from '../../core/files/upload.service';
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

  readonly challan = input.required<BusPassChallan>();
  /** The day on which it is made. */
  readonly date = input.required<string>();
  private readonly paper = viewChild.required<ElementRef<HTMLElement>>('paper');
  private readonly block = viewChild.required<ElementRef<HTMLElement>>('block');
  protected readonly scale = signal(1);
  protected readonly height = signal<number | undefined>(undefined);

  constructor() {
    const observer = new ResizeObserver(() => this.fit());
    afterNextRender(() => {
      observer.observe(this.paper().nativeElement);
      observer.observe(this.block().nativeElement);
    });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  private fit() {
    const { offsetWidth, offsetHeight } = this.block().nativeElement;
    const scale = this.paper().nativeElement.clientWidth / offsetWidth;
    if (!scale) return; // hidden
    this.scale.set(scale);
    this.height.set(offsetHeight * scale);
  }

  protected readonly download = () => this.uploadService.generatePdf(this.block().nativeElement);
}
