import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { Magazine, MagazineReceipt } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { isTeacher } from '../tracking/tracking-tiles';
import { EDITIONS, questionOf, receiptOf, statusOf } from './magazine';

/** A month's magazine. */
interface Issue {
  month: string;
  magazine: Code;
}

/**
 * Whether a month's magazine has arrived. A head master tells it once for the whole school; whoever teaches a class tells it
 * of each edition. The page has the button.
 */
@Component({
  selector: 'app-magazine',
  imports: [UI],
  template: `
    <app-saved [of]="magazineRecord">
      <div class="form">
        <app-field label="மாதத்தைத் தேர்ந்தெடுக்கவும்" required>
          <app-date
            kind="month"
            placeholder="Please Select"
            min="2023-08"
            [max]="thisMonth"
            [attr.data-gap]="month() ? null : ''"
            [ngModel]="month()"
            (changed)="monthwise($event)"
          />
        </app-field>
        @if (month()) {
          <app-saved [of]="receiptRecord">
            @if (forClass()) {
              <app-field label="பிரதியை தேர்ந்தெடுக்கவும்" required>
                <app-picker
                  codes
                  placeholder="Select Edition"
                  [options]="editions"
                  [attr.data-gap]="edition() ? null : ''"
                  [ngModel]="edition()"
                  (changed)="editionstatus($event)"
                />
              </app-field>
            }
            @if (!forClass() || edition()) {
              <ion-card role="group" aria-labelledby="arrived" [attr.data-gap]="status() ? null : ''">
                <ion-card-content>
                  <h2 id="arrived">{{ question() }}</h2>
                  <ion-radio-group [value]="status()" (ionChange)="magazinefun($event.detail.value)">
                    <ion-radio value="1" labelPlacement="end" justify="start">ஆம்</ion-radio>
                    <ion-radio value="2" labelPlacement="end" justify="start">இல்லை</ion-radio>
                  </ion-radio-group>
                </ion-card-content>
              </ion-card>
            }
          </app-saved>
        }
      </div>
    </app-saved>
  `,
  styles: `
    .form {
      padding: 16px;
    }
    ion-card {
      margin: 0 0 16px;
    }
    h2 {
      margin-bottom: 10px;
      line-height: 1.5;
    }
  `,
})
export class MagazineComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();

  /** 1 for the school, 2 for a class. */
  readonly check = input<string>();
  readonly class_id = input<string>();
  readonly sec = input<string>();
  /** 1 for a head master who teaches the class. */
  readonly teachHm = input<string>();

  private readonly usertype = this.session.ulor_usertype();
  protected readonly forClass = computed(() => isTeacher(this.usertype) || sameCode(this.teachHm(), 1));
  protected readonly editions = EDITIONS;
  protected readonly thisMonth = today().slice(0, 7);

  private readonly classId = () => String(this.class_id() ?? '').replace(/^(undefined|null)$/, '');
  private readonly magazine = signal<Magazine | undefined>(undefined);
  readonly magazineRecord = new SavedRecord(
    () => this.ulorService.magazineget(this.check(), this.classId()),
    (answer) => {
      this.magazine.set(rowsOf(answer)[0]);
      return this.month() ? this.monthwise(this.month()) : undefined;
    },
  );

  /** As "2026-03". */
  protected readonly month = signal('');
  /** Of a class. */
  protected readonly edition = signal<Code>(undefined);
  /** The answer to the question. */
  protected readonly status = signal('');
  /** It was changed, and isn't saved. */
  readonly isUnsaved = signal(false);

  /** What was told of the month before. */
  private readonly receipts = signal<MagazineReceipt[]>([]);
  protected readonly receiptRecord = new EditedRecord<Issue, ResponseEnvelope<MagazineReceipt[]>>({
    name: ({ month }) => `magazine/${this.classId()}/${this.sec()}/${month}`,
    ask: (issue) => this.readReceipts(issue),
    value: (answer) => this.told(statusOf(rowsOf(answer), this.edition())),
    show: (answer) => {
      this.receipts.set(rowsOf(answer));
      this.editionstatus(this.edition());
    },
  });
  private readonly told = (status: string) => [this.edition(), status];
  /** Once it is known what was told of the month. */
  readonly isReady = computed(() => !this.month() || this.receiptRecord.isKnown());

  protected readonly question = computed(() =>
    questionOf({
      month: this.month(),
      magazine: this.magazine()?.MagazinesTamil ?? '',
      edition: this.forClass() ? this.edition() : undefined,
      singleCopy: isTeacher(this.usertype) && Number(this.class_id()) <= 5,
    }),
  );

  ngOnInit() {
    return this.magazineRecord.read();
  }

  private async readReceipts({ month, magazine }: Issue): Promise<ResponseEnvelope<MagazineReceipt[]> | undefined> {
    if (!magazine) return { dataStatus: false };
    const records = {
      school_id: this.session.school_key_id(),
      class: this.classId(),
      sec: this.sec(),
      year: month.slice(0, 4),
      month: Number(month.slice(5)),
      book_id: magazine,
      type: isTeacher(this.usertype) ? 2 : 1,
    };
    return this.ulorService.magazinepatch({ records });
  }

  protected monthwise(month: string) {
    this.month.set(month);
    this.isUnsaved.set(false);
    this.edition.set(undefined);
    this.status.set('');
    this.receipts.set([]);
    return this.receiptRecord.read({ month, magazine: this.magazine()?.IndxId });
  }

  protected editionstatus(edition: Code) {
    this.edition.set(edition);
    this.isUnsaved.set(false);
    this.status.set(statusOf(this.receipts(), edition));
  }

  protected async magazinefun(status: string) {
    if (status === this.status()) return;
    this.status.set(status);
    this.isUnsaved.set(true);
    const address = this.receipts()[0]?.address;
    if (status !== '2' || !address) return;
    const alert = await this.alertCtrl.create({
      header: 'Please Check Your School Address',
      subHeader: address,
      buttons: ['OK'],
    });
    await alert.present();
  }

  readonly magazineupdate = async () => {
    const [year, month] = this.month().split('-');
    const edition = this.edition();
    if (!month || !this.status() || (this.forClass() && !edition)) {
      this.alertService.error('Please Enter All The Mandatory Field');
      showFirstGap();
      return;
    }
    if (!this.magazine()) return this.alertService.error('No Data Found');
    const receipt = {
      TchrId: this.session.teacher_id(),
      SchlId: this.session.school_key_id(),
      TchrType: String(this.check() ?? ''), // a page of the app hands over a number
      Class: this.classId(),
      sec: this.sec() ?? '',
      BookId: this.magazine()?.IndxId,
      Month: month,
      Year: year,
      Status: this.status(),
      NoOfBookRcvd: '',
      Editions: edition === undefined ? 3 : Number(edition),
    };
    const isSaved = await this.receiptRecord.replace(this.told(receipt.Status), async (stored) => {
      const IndxId = receiptOf(rowsOf(stored), edition)?.id ?? '';
      return this.alertService.outcome(await this.ulorService.magazinegetpost({ records: { IndxId, ...receipt } }));
    });
    if (!isSaved) return;
    this.isUnsaved.set(false);
    await this.leadBack(withQuery('/tabs/schemes-tracking', { saved: Date.now() }));
  };
}
