import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import type { PDFPageProxy } from 'pdfjs-dist';

/** A PDF counts 72 units to the inch, the screen 96. */
const OWN_SIZE = 96 / 72;
/** Phones draw nothing on a larger canvas. */
const MAX_PIXELS = 2 ** 24;

/** One page, drawn only while it is near the view. */
@Component({
  selector: 'app-pdf-page',
  template: '',
  styles: `
    :host {
      display: block;
      margin: 0 auto 8px;
      background: #fff;
      box-shadow: var(--app-shadow);
    }
  `,
  host: {
    role: 'img',
    '[attr.aria-label]': '"Page " + page().pageNumber',
    '[style.width.px]': 'width()',
    '[style.aspect-ratio]': 'size().width / size().height',
  },
})
export class PdfPageComponent {
  readonly page = input.required<PDFPageProxy>();
  /** A page that is wider is scaled down to this. */
  readonly viewWidth = input.required<number>();
  readonly zoom = input.required<number>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly near = signal(false);
  protected readonly size = computed(() => this.page().getViewport({ scale: OWN_SIZE }));
  protected readonly width = computed(() => Math.min(this.size().width, this.viewWidth()) * this.zoom());

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const options = { root: this.element.parentElement, rootMargin: '50% 0px' };
      const observer = new IntersectionObserver((changes) => this.near.set(changes.at(-1)!.isIntersecting), options);
      observer.observe(this.element);
      destroyed.onDestroy(() => observer.disconnect());
    });

    effect((onCleanup) => {
      if (this.near()) {
        const drawing = this.draw();
        onCleanup(() => drawing.cancel());
      } else {
        this.element.replaceChildren();
        this.page().cleanup();
      }
    });
  }

  /** What was drawn before stays until the new drawing is ready. */
  private draw() {
    const { width, height } = this.size();
    const sharp = (this.width() / width) * devicePixelRatio;
    const largest = Math.sqrt(MAX_PIXELS / (width * height));
    const viewport = this.page().getViewport({ scale: OWN_SIZE * Math.min(sharp, largest) });

    const canvas = document.createElement('canvas');
    canvas.width = viewport.width;
    canvas.height = viewport.height;
    canvas.style.cssText = 'display: block; width: 100%; height: 100%';
    const drawing = this.page().render({ canvas, viewport });
    drawing.promise.then(
      () => this.element.replaceChildren(canvas),
      () => undefined, // cancelled, or a page that can't be drawn: it stays white
    );
    return drawing;
  }
}
