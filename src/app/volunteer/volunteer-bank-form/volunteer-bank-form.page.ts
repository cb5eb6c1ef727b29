import { Component, computed, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { VolunteerBankDetails, VolunteerBankIssue } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { bankDetails, bankForm, hasLeft, IFSC, verifiedIn, verifiedWith, WORK_STATUSES } from './bank-record';

const TOO_LARGE = 'File Can`t uploaded because Image size should not exceed 2MB';

/** Where a volunteer's bank account is verified, and the incentives that didn't arrive are counted. */
@Component({
  selector: 'app-volunteer-bank-form',
  imports: [UI],
  templateUrl: './volunteer-bank-form.page.html',
})
export default class VolunteerBankFormPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();

  protected readonly isUnsaved = () => this.volunteerForm().dirty;

  /** A row of the list, as JSON text. */
  readonly data = input<string>();
  private readonly listed = computed((): Partial<VolunteerBankIssue> => JSON.parse(this.data() || '{}'));
  protected readonly record = linkedSignal(this.listed);
  protected readonly volunteerForm = computed(() => this.formOf(this.record()));
  protected readonly isOpen = computed(() => sameCode(this.record().Coord_verify_status, 1));
  /** It may have arrived without an answer, or another phone was faster: the list doesn't know. */
  private readonly isListOld = linkedSignal({ source: this.data, computation: () => false });
  protected readonly back = computed(() =>
    listAddress(this.isListOld() ? undefined : { ...this.volunteerForm().getRawValue(), change: false }),
  );
  protected readonly saved = new EditedRecord<Code, ResponseEnvelope<Partial<VolunteerBankIssue>>>({
    name: (volunteer) => `bank/${volunteer}`,
    ask: async (volunteer) => {
      const answer = await this.ulorService.HvbBankAndSalaryIssueDet(this.session.block_id());
      const result = rowsOf(answer).find(({ VolunteerID }) => sameCode(VolunteerID, volunteer));
      return result && { dataStatus: true, result };
    },
    value: ({ result }) => verifiedIn(result),
    overtaken: 'Already Data Saved',
    show: ({ result = {} }) => this.record.set(result),
  });

  protected readonly statuses = WORK_STATUSES;
  protected readonly hasLeft = hasLeft;
  protected readonly isWorking = (status: Code) => sameCode(status, 1);
  protected readonly currDate = today();
  protected readonly passbook = { types: ['jpg', 'jpeg', 'png', 'pdf'], limit: 2 * 1024 * 1024, tooLarge: TOO_LARGE };

  protected readonly bank = new SavedRecord<string>(
    (code) => this.ulorService.RetrieveIfscBankdet(code),
    ({ dataStatus, data }) => this.setBank((dataStatus && data?.[0]) || {}),
  );

  constructor() {
    effect(() => {
      const result = this.listed();
      untracked(() => this.saved.know(result.VolunteerID, { dataStatus: true, result }));
    });
    // The code on record may have come without its bank, which nobody can type in.
    effect(() => {
      const { New_IFSC, New_Bank, NewBranch } = this.volunteerForm().getRawValue();
      const isIncomplete = this.isOpen() && New_IFSC && !(New_Bank && NewBranch);
      untracked(() => (isIncomplete ? void this.getBranchName(String(New_IFSC)) : this.bank.forget()));
    });
  }

  /** Who had left before stays so; a last working day that is missing can still be given. */
  private formOf(record: Partial<VolunteerBankIssue>) {
    const form = bankForm(record);
    if (!sameCode(record.Coord_verify_status, 1)) form.disable();
    if (hasLeft(record.Center_Working_Status)) {
      form.controls.Center_Working_Status.disable();
      if (record.LastWorkingDate) form.controls.LastWorkingDate.disable();
    }
    return form;
  }

  protected getBranchName(code: string) {
    if (code && !IFSC.test(code)) return this.bank.forget();
    this.setBank({});
    return this.bank.read(code);
  }

  private setBank({ bank_name = '', branch = '' }: { bank_name?: string; branch?: string }) {
    this.volunteerForm().patchValue({ New_Bank: bank_name, NewBranch: branch });
  }

  protected forgetPassbook(refusal: string) {
    if (refusal === TOO_LARGE) this.volunteerForm().patchValue({ NewPassbookImg: '' });
  }

  protected readonly onSubmit = async () => {
    const form = this.volunteerForm();
    if (form.invalid) {
      form.markAllAsTouched();
      this.alertService.warning('Form is invalid');
      showFirstGap();
      return;
    }
    const values = form.getRawValue();
    const records = bankDetails(values);
    const entered = verifiedIn(verifiedWith(this.record(), records));
    this.isListOld.set(true);
    const isSaved = await this.saved.replace(entered, async ({ result }) => {
      const hasArrived = String(verifiedIn(result)) === String(entered); // with an earlier try
      return hasArrived || this.send(records);
    });
    if (!isSaved) return;
    form.markAsPristine();
    await this.leadBack(listAddress({ ...values, Coord_verify_status: 2, change: true }));
  };

  private async send(records: VolunteerBankDetails): Promise<boolean> {
    const answer = await this.ulorService.HvbBankAndSalaryDetUpdate({ records });
    if (answer?.dataStatus) return true;
    if (answer?.message) this.alertService.warning(answer.message);
    else this.alertService.refused(answer, 'Error Getting Volunteers List');
    return false;
  }
}

const listAddress = (values?: Row) =>
  withQuery('/tabs/volunteer-bank-edit', values && { data: JSON.stringify(values) });
