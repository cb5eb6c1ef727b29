import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  signal,
} from '@angular/core';
import type { PDFPageProxy } from 'pdfjs-dist';
import { IONIC } from '../ui/ionic';
import { PdfPageComponent } from './pdf-page.component';

/** The pages of a PDF, one under the other. A PDF that can't be loaded leaves its place empty. */
@Component({
  selector: 'app-pdf',
  imports: [IONIC, PdfPageComponent],
  template: `
    @for (page of pages(); track page) {
      <app-pdf-page [page]="page" [viewWidth]="width()" [zoom]="zoom()" />
    } @empty {
      @if (loading()) {
        <ion-spinner class="app-loading" name="crescent" aria-label="Loading" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow: auto scroll;
    }
  `,
})
export class PdfComponent implements OnInit {
  /** Read once, when the component starts. */
  readonly address = input.required<string>();

  protected readonly loading = signal(true);
  protected readonly pages = signal<PDFPageProxy[]>([]);
  protected readonly width = signal(0);
  protected readonly zoom = signal(1);
  private readonly view: HTMLElement = inject(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);
  private readonly injector = inject(Injector);

  constructor() {
    const observer = new ResizeObserver(() => this.width.set(this.view.clientWidth));
    observer.observe(this.view);
    this.destroyed.onDestroy(() => observer.disconnect());
  }

  async ngOnInit() {
    // The build for older web views.
    const { getDocument, GlobalWorkerOptions } = await import('pdfjs-dist/legacy/build/pdf.mjs');
    if (this.destroyed.destroyed) return;
    const files = new URL('assets/pdf/', document.baseURI).href;
    GlobalWorkerOptions.workerSrc = `${files}pdf.worker.min.mjs`;
    const task = getDocument({ url: this.address(), standardFontDataUrl: files, wasmUrl: files });
    this.destroyed.onDestroy(() => task.destroy());
    try {
      const pdf = await task.promise;
      for (let number = 1; number <= pdf.numPages; number++) {
        const page = await pdf.getPage(number);
        this.pages.update((pages) => [...pages, page]);
      }
    } catch {
      // The place stays empty.
    }
    this.loading.set(false);
  }

  /** Zooms in or out, and keeps the middle of the view where it is. */
  zoomBy(step: number) {
    const { scrollTop, scrollLeft, scrollWidth, scrollHeight, clientWidth, clientHeight } = this.view;
    const x = (scrollLeft + clientWidth / 2) / scrollWidth;
    const y = (scrollTop + clientHeight / 2) / scrollHeight;
    this.zoom.update((zoom) => Math.max(0.1, Math.round((zoom + step) * 10) / 10));
    afterNextRender(
      () =>
        this.view.scrollTo(x * this.view.scrollWidth - clientWidth / 2, y * this.view.scrollHeight - clientHeight / 2),
      { injector: this.injector },
    );
  }
}
