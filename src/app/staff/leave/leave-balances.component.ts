import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { LeaveBalance } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsWithin } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { isApprover, LEAVE_TILES } from '../leave-request';
import { NameCardComponent } from '../name-card.component';
import {
  BalanceField,
  balanceRecords,
  balancesIn,
  CHALLENGED,
  fieldsOf,
  isChanged,
  isSavedSince,
  lengthOf,
  mayChallenge,
  problemOf,
  showsLastMarks,
  statusOf,
  WAITING,
} from './balances';

/** A teacher enters balances once and may challenge them when they are verified; an approver corrects and verifies. */
@Component({
  selector: 'app-leave-balances',
  imports: [UI, NameCardComponent],
  templateUrl: './leave-balances.component.html',
  styleUrl: './leave-balances.component.css',
})
export class LeaveBalancesComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly leadBack = leadBack();

  readonly teacher = input.required<{ id: Code; name: Code; type: Code; gender: string }>();
  readonly approving = input.required<boolean>();

  protected readonly fields = signal<readonly BalanceField[]>([]);
  readonly saved = new EditedList<void, ResponseEnvelope<BalanceField[]>, BalanceField>({
    name: () => `balances/${this.teacher().id}`,
    ask: () => this.ask(),
    rows: ({ result }) => rowsWithin(result),
    show: (fields, answer) => {
      this.fields.set(fields);
      if (!answer.dataStatus) this.alertService.refused(answer);
    },
    id: ({ row }) => row.LeaveTypeId,
    value: ({ text }) => text && Number(text),
    isChanged,
    isFinal: (field) => this.isFinal(field),
    over: (own, stored) => (this.isFinal(stored) ? { ...stored, marked: own.marked } : { ...own, row: stored.row }),
    overtaken: 'This leave balance has changed meanwhile. Please check.',
  });

  protected readonly lists = computed(() =>
    [
      { title: 'Yearly leaves', fields: this.fields().filter(({ yearly }) => yearly) },
      { title: 'Service Leaves', fields: this.fields().filter(({ yearly }) => !yearly) },
    ].filter(({ fields }) => fields.length),
  );

  private readonly rows = computed(() => this.fields().map(({ row }) => row));
  protected readonly chkBoxBtnShow = computed(() => !this.approving() && mayChallenge(this.rows()));
  private readonly hasLastMarks = computed(() => showsLastMarks(this.rows()));
  protected readonly chkBoxShow = linkedSignal(() => this.hasLastMarks());
  protected readonly marked = computed(() => this.fields().filter(({ marked }) => marked).length);

  /** Whoever else opens a teacher's balances only reads them. */
  protected readonly verifying = computed(() => this.approving() && isApprover(this.session.teacher_type()));
  /** Something waits for the teacher's first entry, or for the approver. */
  private readonly due = computed(() => {
    if (this.approving()) return this.verifying() && this.rows().some(isDue);
    const service = this.fields().find(({ yearly }) => !yearly);
    return !!service && !statusOf(service.row);
  });

  readonly maySubmit = computed(
    () => this.saved.isEditable() && (this.due() || (this.chkBoxBtnShow() && this.chkBoxShow())),
  );
  readonly isUnsaved = () => this.fields().some(isChanged);
  private readonly tried = signal(false);
  protected readonly lengthOf = lengthOf;
  protected readonly statusOf = statusOf;

  ngOnInit() {
    void this.saved.read();
  }

  private isFinal({ row, open }: BalanceField): boolean {
    return this.approving() ? !isDue(row) : !open;
  }

  private async ask() {
    const { id, gender } = this.teacher();
    const answer = await this.ulorService.getTchrLeaveBalanceList(id, gender);
    return answer && { ...answer, result: fieldsOf(balancesIn(answer), this.approving()) };
  }

  protected problem(field: BalanceField) {
    const problem = problemOf(field);
    return field.touched || this.tried() || problem?.startsWith('Limit') ? problem : undefined;
  }

  protected change(field: BalanceField, change: Partial<BalanceField>) {
    this.fields.update((fields) => fields.map((other) => (other.row === field.row ? { ...other, ...change } : other)));
  }

  protected readonly chkboxShow = () => this.chkBoxShow.set(true);

  protected checkCheckbox(marked: boolean) {
    this.fields.update((fields) => fields.map((field) => ({ ...field, marked })));
  }

  protected mayCorrect({ row }: BalanceField) {
    return this.due() && isDue(row);
  }

  /** The toggle stands for a balance that is right as it is. */
  protected async lvBlsChange(field: BalanceField, right: boolean) {
    if (right) this.change(field, { open: false });
    else if (!field.open && (await this.instrAlert())) this.change(field, { open: true });
  }

  private async instrAlert(): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      header: 'Instructions',
      message: INSTRUCTIONS.join('\n'),
      inputs: [
        {
          type: 'checkbox',
          name: 'agree',
          value: 'agree',
          label: 'I acknowledge that i have read and understood the above message',
        },
      ],
      buttons: [{ text: 'Proceed', role: 'proceed' }],
    });
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return role === 'proceed' && data.values.length > 0;
  }

  readonly submit = async () => {
    const sure = this.chkBoxBtnShow()
      ? await this.confirm('Please note', CHALLENGE)
      : (await this.confirm('Please note', ENTRY)) && (await this.confirm('Alert', FINAL));
    if (sure) await this.saveLeaveBls();
  };

  private confirm(header: string, lines: readonly string[]) {
    return this.alertService.confirm(header, lines.join('\n'), 'OK');
  }

  private async saveLeaveBls() {
    const fields = this.fields();
    if (fields.some(problemOf)) {
      this.tried.set(true);
      this.alertService.error('Please enter valid field values');
      showFirstGap();
      return;
    }
    if (this.chkBoxBtnShow() && !this.marked()) {
      this.chkBoxShow.set(true); // new types were filled in beside verified ones
      this.alertService.error('select at least one checkbox');
      return;
    }
    const isSaved = await this.saved.replace(fields, (latest) => this.send(latest, fields));
    if (isSaved && !(await this.leadBack(LEAVE_TILES))) void this.saved.again();
  }

  private async send(latest: readonly BalanceField[], shown: readonly BalanceField[]): Promise<boolean> {
    if (latest.some(({ row }, i) => isSavedSince(shown[i].row, row))) {
      this.alertService.warning('Already Data Saved'); // on another phone, or on this one without an answer
      void this.saved.again();
      return false;
    }
    const { id, type } = this.teacher();
    const approver = this.approving() ? this.session.teacher_id() : undefined;
    const records = balanceRecords(latest, { TchrId: id, TchrType: type, BalanceDate: today(), approver });
    return this.alertService.outcome(await this.ulorService.saveTchrAvailLeave({ records }));
  }
}

/** It waits for the approver, who can correct it. */
const isDue = (row: LeaveBalance) => [WAITING, CHALLENGED].includes(statusOf(row));

const INSTRUCTIONS = [
  '1.Please fill up leave balances as applicable.',
  '2.Please refer to SR/Offline leave history before you update/verify balance here.',
  '3.Upon submission the balance will be verified and updated in leave balance.',
  '4.No editing will be possible once submitted.',
];
const CHALLENGE = [
  'The selected leaves will be sent to DDO for balance editing.',
  'Only one challenge is allowed every 15 days.',
  'Please proceed if sure.',
];
const ENTRY = [
  'You have filled in leave balance.',
  'Please note that no editing will be possible.',
  'If you wish to proceed to submission please click OK.',
];
const FINAL = [
  'Note: No editing will be possible.',
  'Please make sure this is the correct leave balance from SR. This balance will be updated against teacher leave account.  If you are sure to proceed to submission click OK',
];
