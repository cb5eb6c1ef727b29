import { Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import type { Counselling, TransferApplication } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { ShareService } from '../../core/device/share.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { ReportPdfService } from '../../core/files/report-pdf.service';
import { UploadService } from '../../core/files/upload.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { UI } from '../../core/ui/ui';
import { orderQuery } from './order-copy';
import { OrderCopy, OrderCopyComponent } from './order-copy.component';

/** Nobody has answered, the department has refused, or there is no order. */
type Problem = 'failed' | 'refused' | 'none';

/** For the order to be seen before the share dialog covers it. */
const LOOK = 1000;

/** Makes the copy of a teacher's order, shares it and leads back. */
@Component({
  selector: 'app-order-copy-pdf',
  imports: [UI, OrderCopyComponent],
  template: `
    @if (copy(); as copy) {
      <ion-content><app-order-copy #document [copy]="copy" /></ion-content>
    } @else {
      <app-page heading="Order copy" back="/tabs/concelling-dashbord">
        @if (problem() === 'failed') {
          <app-retry text="The order copy could not be made." [run]="make" />
        } @else if (problem() === 'none') {
          <p class="app-empty">The order copy could not be made.</p>
        }
      </app-page>
    }
  `,
  styles: `
    app-order-copy {
      padding: 12px;
    }
  `,
})
export default class OrderCopyPdfPage {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly authentication = inject(AuthenticationService);
  private readonly reportPdf = inject(ReportPdfService);
  private readonly shareService = inject(ShareService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly navigate = inject(NavigateService);

  private readonly document = viewChild('document', { read: ElementRef });
  protected readonly copy = signal<OrderCopy | undefined>(undefined);
  protected readonly problem = signal<Problem | undefined>(undefined);
  /** Someone who went back gets no copy any more. */
  private visit = 0;

  ionViewDidEnter() {
    return this.make();
  }

  ionViewWillLeave() {
    this.visit++;
  }

  protected readonly make = async () => {
    const visit = ++this.visit;
    this.problem.set(undefined);
    const copy = await this.load();
    if (visit !== this.visit) return;
    if (typeof copy === 'string') return this.problem.set(copy);
    this.copy.set(copy);
    await new Promise((resolve) => setTimeout(resolve, LOOK));
    if (visit !== this.visit) return;
    const pdf = await this.loader.during(() => this.draw());
    if (visit !== this.visit) return;
    if (pdf) return this.hand(pdf);
    this.copy.set(undefined);
    this.problem.set('failed');
  };

  private async load(): Promise<OrderCopy | Problem> {
    const row = this.authentication.getRowDataVal() as TransferApplication | undefined;
    const entry = this.authentication.getdropDownvalue() as Counselling | undefined;
    if (!row || !entry) return 'none';
    const order = first(await this.ulorService.getPdfOrderCopy(orderQuery({ row, entry })));
    if (typeof order === 'string') return order;
    const [signature, answer] = await Promise.all([
      order.Signature ? this.uploadService.addressOf(order.Signature) : undefined,
      this.ulorService.GetOrderTemplate(entry.CounsellingId, 1),
    ]);
    const template = first(answer);
    return typeof template === 'string' ? template : { row, entry, order, template, signature };
  }

  private draw(): Promise<Blob | undefined> {
    return this.reportPdf.flowing(this.document()!.nativeElement).catch((error: unknown) => {
      console.error('The order copy could not be drawn', error);
      return undefined;
    });
  }

  /** The share dialog opens over the page that asked for the copy. */
  private async hand(pdf: Blob) {
    await this.navigate.back('/tabs/concelling-dashbord');
    try {
      await this.shareService.share('order_copy.pdf', pdf);
    } catch (error) {
      console.error('The order copy could not be shared', error);
      this.alertService.error('The PDF could not be opened');
    }
  }
}

function first<T>(answer: ResponseEnvelope<T[]> | undefined): T | Problem {
  if (!answer) return 'failed';
  return answer.dataStatus ? (rowsOf(answer)[0] ?? 'none') : 'refused';
}
