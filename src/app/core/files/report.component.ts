import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  contentChild,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  TemplateRef,
  viewChildren,
} from '@angular/core';
import { FilesService } from '../device/files.service';
import { AlertService } from '../feedback/alert.service';
import { LoaderOverlayService } from '../feedback/loader-overlay.service';
import { ReportPdfService } from './report-pdf.service';

/** What is said on the way; nothing where nothing is given, but for a failure. */
export interface ReportWords {
  saved?: string;
  opened?: string;
  notMade?: string;
  notSaved?: string;
  notOpened?: string;
}

/**
 * A report that opens as a PDF. Its template is laid out once for each page, with the rows of that page:
 * `<app-report #report [headings]="…" [rows]="…"><ng-template let-rows>…</ng-template></app-report>`
 */
@Component({
  selector: 'app-report',
  imports: [NgTemplateOutlet],
  template: `
    @if (printing()) {
      @for (rows of pages(); track $index) {
        <div #page class="page">
          @for (heading of headings(); track $index) {
            <h1>{{ heading }}</h1>
          }
          <ng-container [ngTemplateOutlet]="content()" [ngTemplateOutletContext]="{ $implicit: rows }" />
        </div>
      }
    }
  `,
  styles: `
    :host {
      position: fixed;
      top: 0;
      left: 200vw;
    }
    .page {
      color: #000;
      background: #fff;
    }
    h1 {
      margin: 0 0 8px;
      font-size: 28px;
      text-align: center;
    }
  `,
})
export class ReportComponent {
  private readonly reportPdf = inject(ReportPdfService);
  private readonly files = inject(FilesService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly alertService = inject(AlertService);
  private readonly injector = inject(Injector);

  readonly rows = input<readonly any[]>([]);
  readonly headings = input<readonly string[]>([]);
  /** How many rows the first page takes, the second and so on; the last number holds for all further pages. */
  readonly perPage = input<readonly number[]>([Infinity]);
  /** Of a page's picture, in pixels: the wider, the smaller its text. */
  readonly width = input(1000);
  readonly name = input('Student.pdf');
  /** Its one page shows the template whole, from edge to edge, instead of within margins. */
  readonly whole = input(false, { transform: booleanAttribute });
  /** Of the web fonts in it, as CSS that holds them. */
  readonly fonts = input<string>();
  /** On the phone's storage, where other apps find it. */
  readonly external = input(false, { transform: booleanAttribute });
  readonly words = input<ReportWords>({});

  protected readonly content = contentChild.required(TemplateRef);
  private readonly blocks = viewChildren<ElementRef<HTMLElement>>('page');
  protected readonly printing = signal(false);
  readonly busy = signal(false);
  protected readonly pages = computed(() => paged(this.rows(), this.perPage()));

  /**
   * Makes the PDF and opens it; a second tap meanwhile does nothing. What the report shows can be loaded first: without
   * it there is no PDF.
   */
  async print(load: () => Promise<boolean> = async () => true): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    await this.loader
      .during(async () => {
        if (await load()) await this.make();
      })
      .finally(() => this.busy.set(false));
  }

  private async make() {
    this.printing.set(true);
    try {
      await this.laidOut();
      const blocks = this.blocks().map((block) => block.nativeElement);
      const document = this.whole()
        ? await this.reportPdf.whole(blocks[0], this.width(), this.fonts())
        : await this.reportPdf.pages(blocks, this.width());
      await this.show(document);
    } catch (error) {
      console.error('The report could not be made', error);
      this.alertService.warning(this.words().notMade ?? 'The PDF could not be made');
    } finally {
      this.printing.set(false);
    }
  }

  private async show(document: Blob) {
    const { saved, opened, notSaved, notOpened = 'The PDF could not be opened' } = this.words();
    if (!(await this.files.save(this.name(), document, this.external()))) {
      this.alertService.warning(notSaved ?? notOpened);
      return;
    }
    if (saved) this.alertService.success(saved);
    if (!(await this.files.open(this.name(), this.external()))) this.alertService.warning(notOpened);
    else if (opened) this.alertService.success(opened);
  }

  private laidOut(): Promise<void> {
    return new Promise((resolve) => {
      afterNextRender({ read: () => requestAnimationFrame(() => resolve()) }, { injector: this.injector });
    });
  }
}

/** There is always a first page, also without rows. */
export function paged<T>(rows: readonly T[], perPage: readonly number[]): T[][] {
  const pages = [rows.slice(0, perPage[0])];
  for (let start = perPage[0]; start < rows.length;) {
    const count = perPage[pages.length] ?? perPage.at(-1)!;
    pages.push(rows.slice(start, start + count));
    start += count;
  }
  return pages as T[][];
}
