import { Component, computed, DestroyRef, effect, inject, input, OnInit, output, signal } from '@angular/core';
import { openOutside } from '../../core/device/outside';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, ResponseEnvelope, Row } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import {
  categoryChosen,
  EXISTING,
  GrievanceForm,
  grievanceForm,
  issueChosen,
  OTHER,
  typeChosen,
} from './grievance-form';
import {
  DOCUMENTS,
  DocumentSlot,
  isOpen,
  isSameGrievance,
  isUnchanged,
  pendingDays,
  recordOf,
  referenceNumber,
  resolutionsOf,
  RESOLVED,
  SUBMITTED,
  TAKEN_UP,
} from './grievance-records';
import { Language, textsIn } from './grievance-texts';
import { GrievanceService } from './grievance.service';

const PROOF: FileRule = {
  types: ['jpeg', 'jpg', 'png', 'pdf'],
  smallLetters: true,
  wrongType: 'File must be a valid format',
  limit: 5_000_000,
  tooLarge: 'File can`t uploaded because file size should not exceed 5MB',
};

/** What `UnansweredService` remembers. */
const NEW = 'grievance';

/** A grievance: a new one, one that can still be changed, or one that is only looked at. */
@Component({
  selector: 'app-grievance-form',
  imports: [UI],
  templateUrl: './grievance-form.component.html',
  styleUrl: './grievance-form.component.css',
})
export class GrievanceFormComponent implements OnInit {
  private readonly grievances = inject(GrievanceService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly session = inject(UserSessionService);
  protected readonly uploadService = inject(UploadService);

  readonly language = input.required<Language>();
  /** As the list has it; none for a new one. */
  readonly grievance = input<Row>();
  /** What the platform knows of the staff member; empty until that has come. */
  readonly staff = input.required<Row>();
  /** Tells the list that it has changed, and what was saved. The user may have gone back to it meanwhile. */
  readonly changed = input.required<(saved?: Row) => void>();
  readonly done = output();

  protected readonly texts = computed(() => textsIn(this.language()));
  protected readonly text = computed(() => this.texts().langJson);
  protected readonly person = computed<Row>(() => ({ ...this.staff(), ...this.grievance() }));
  protected readonly facts = computed(() => {
    const text = this.text();
    const person = this.person();
    return [
      { label: text.StaffId, value: person['staffId'] },
      { label: text.StaffName, value: person['staffName'] },
      { label: text.StaffDistrict, value: person['staffDist'] },
      { label: text.StaffBlock, value: person['staffBlock'] },
      { label: text.StaffDesignation, value: person['staffDesign'] },
      { label: text.CurrentlyWorkingIn, value: person['staffSchool'] },
      { label: text.StaffStatus, value: person['staffStatus'] },
    ];
  });
  private readonly status = computed(() =>
    this.grievance() ? Number(this.grievance()!['GrievanceStatus']) : SUBMITTED,
  );
  /** The office has not taken it up yet. */
  protected readonly isOpen = computed(() => this.status() === SUBMITTED);
  protected readonly resolutions = computed(() =>
    this.status() === RESOLVED || this.status() === 6 ? resolutionsOf(this.grievance()!) : [],
  );

  protected form!: GrievanceForm;
  protected readonly date = signal('');
  protected readonly documentArr = signal<readonly DocumentSlot[]>([]);
  /** What the platform has of a new grievance already: the next save writes over it. */
  private filed?: Row;

  protected readonly proof = PROOF;
  protected readonly existing = EXISTING;
  protected readonly other = OTHER;
  protected readonly first = DOCUMENTS[0];
  protected readonly slots = DOCUMENTS.length;
  protected readonly today = today();
  protected readonly pendingDays = pendingDays;
  protected readonly onChange = { category: categoryChosen, issue: issueChosen, type: typeChosen };

  private readonly destroyRef = inject(DestroyRef);
  /** As it was opened, or as it is being sent. */
  private safe?: string;
  protected readonly leave = async () => {
    if (!(await this.mayLeave())) return;
    this.changed()();
    this.done.emit();
  };

  constructor() {
    effect(() => this.takeMobile(this.staff()['staffMobile']));
  }

  ngOnInit() {
    const row = this.grievance();
    this.form = grievanceForm(row ?? { GrievanceCategory: '1' });
    if (!row) categoryChosen(this.form);
    if (!this.isOpen()) this.form.disable();
    const { GrievanceDate } = this.form.controls;
    this.date.set(GrievanceDate.value);
    GrievanceDate.valueChanges.subscribe((date) => this.date.set(date));
    this.documentArr.set(row ? DOCUMENTS.filter((slot) => row[slot]) : [DOCUMENTS[0]]);
    this.safe = this.entered();
  }

  mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.entered() !== this.safe);
  }

  /** The number comes by itself. */
  private entered = () => JSON.stringify({ ...this.form.getRawValue(), MblNo: '' });

  /** Without a number of its own, a grievance takes the one that the platform knows. It may come late or be wrong. */
  private takeMobile(mobile: Code) {
    const { MblNo } = this.form.controls;
    if (!this.isOpen() || !mobile || MblNo.value || MblNo.dirty) return;
    MblNo.setValue(String(mobile));
    MblNo.markAsDirty();
  }

  protected addDocument() {
    const next = DOCUMENTS.find((slot) => !this.documentArr().includes(slot));
    if (next) this.documentArr.update((slots) => [...slots, next]);
  }

  protected deleteDocumet(slot: DocumentSlot) {
    this.form.controls[slot].setValue('');
    this.documentArr.update((slots) => slots.filter((other) => other !== slot));
  }

  /** The first document is required: its field stays, and what it held too unless the file was of a wrong kind. */
  protected refused(slot: DocumentSlot, refusal: string) {
    if (slot !== this.first) this.deleteDocumet(slot);
    else if (refusal === PROOF.wrongType) this.form.controls[slot].setValue('');
  }

  protected download(key: string) {
    openOutside(this.uploadService.publicAddressOf(key));
  }

  protected readonly onValidateGrievanceForm = async () => {
    if (this.form.invalid) return this.showGaps();
    if (this.grievance()) await this.update(this.grievance()!);
    else await this.raise();
  };

  private showGaps() {
    if (this.form.controls[this.first].invalid && !this.documentArr().includes(this.first)) this.addDocument();
    this.form.markAllAsTouched();
    this.alertService.error('Please Fill all the Required Fields');
    showFirstGap();
  }

  private async update(listed: Row) {
    const record = this.record(listed);
    const stored = await this.grievances.stored(listed['IndexId']);
    if (stored === undefined) return this.alertService.refused(undefined);
    if (stored && !isOpen(stored)) {
      this.changed()();
      this.close();
      return this.alertService.warning(TAKEN_UP);
    }
    const answer = await this.onSave(record);
    if (!answer) return;
    this.close();
    this.alertService.outcome(await this.grievances.follow(answer, record, listed));
  }

  private async raise(): Promise<void> {
    if (!(await this.isDeclared())) return;
    const sent = await this.unanswered.sent<Row>(NEW);
    const stored = await this.findFiled(sent);
    if (stored === undefined) return this.alertService.refused(undefined);
    this.filed = stored ?? this.filed;
    const { filed } = this;
    const record = this.record(filed ?? { IndexId: '', GrNo: '' });
    if (stored && (!isOpen(stored) || (sent && isUnchanged(sent, record)))) {
      await this.unanswered.settled(NEW);
      this.changed()();
      this.grievances.follow({ dataStatus: true, IndxID: stored['IndexId'] }, sent ?? record);
      return this.acknowledge(stored['GrNo'], record['MblNo']);
    }
    const answer = await this.onSave(record);
    if (!answer) return;
    await this.unanswered.settled(NEW);
    this.grievances.follow(answer, record);

    const number = answer['Grno'] ?? filed?.['GrNo'];
    if (number) {
      await this.acknowledge(number, record['MblNo']);
    } else if (filed || !answer['IndxID'] || this.destroyRef.destroyed) {
      // Without its key a repeat would file it a second time.
      this.close();
      this.alertService.outcome(answer);
    } else {
      this.filed = { IndexId: answer['IndxID'], GrNo: '' };
      await this.raise();
    }
  }

  private async acknowledge(number: Code, mobile: Code) {
    const reference = referenceNumber(this.session.block_id(), number);
    this.grievances.sendOTP(reference, mobile);
    if (await this.grievances.onAlert(2, this.language(), reference)) this.close();
  }

  private close() {
    if (!this.destroyRef.destroyed) this.done.emit();
  }

  /**
   * What the platform has of this new grievance, saved before or sent without getting an answer; the next save writes over
   * it. Null when it has nothing, undefined when that can't be known.
   */
  private async findFiled(sent: Row | null): Promise<Row | null | undefined> {
    if (this.filed) return this.grievances.stored(this.filed['IndexId']);
    const isSame = sent && isSameGrievance(sent, this.record({}));
    return isSame ? this.grievances.stored(sent[this.first], this.first) : null;
  }

  private async isDeclared(): Promise<boolean> {
    const result = await this.grievances.onAlert(1, this.language());
    if (!result || result.values?.length) return !!result;
    this.alertService.error('Please Select Checkbox');
    return this.isDeclared();
  }

  private async onSave(records: Row): Promise<ResponseEnvelope | undefined> {
    const post = () => this.grievances.saveStaffGrievance({ records });
    const before = this.safe;
    this.safe = this.entered();
    const answer = await (records['IndexId'] ? post() : this.unanswered.send(NEW, records, post));
    if (answer?.dataStatus) {
      this.changed()(records);
      return answer;
    }
    this.safe = before;
    this.alertService.refused(answer);
    return undefined;
  }

  private record(listed: Row): Row {
    const values = this.form.getRawValue();
    const isPending = values.GrievanceType === EXISTING && values.GrievanceDate;
    return recordOf({
      ...listed,
      ...values,
      FileNumber: values.FileNumber.toUpperCase(),
      grievancePendays: isPending ? pendingDays(values.GrievanceDate) : '',
      GrievanceStatus: SUBMITTED,
      TeacherId: this.person()['staffId'] ?? this.session.teacher_id(),
      SchoolKeyId: this.session.school(),
      BlkId: this.session.block_id() || '000',
    });
  }
}
