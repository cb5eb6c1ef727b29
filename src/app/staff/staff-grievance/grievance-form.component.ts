import { Component, computed, DestroyRef, effect, inject, input, OnInit, output, signal } from '@angular/core';
import type { Grievance, GrievanceStaff, ListedGrievance } from '../../core/api/staff';
import { openOutside } from '../../core/device/outside';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf } from '../../core/http/envelope';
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
  CHANGED,
  contentOf,
  DOCUMENTS,
  DocumentSlot,
  isOpen,
  pendingDays,
  recordOf,
  referenceNumber,
  resolutionsOf,
  SUBMITTED,
} from './grievance-records';
import { Language, textsIn } from './grievance-texts';
import { DECLARATION, GrievanceService, REFERENCE } from './grievance.service';
import { NewGrievance } from './new-grievance';

const PROOF: FileRule = {
  types: ['jpeg', 'jpg', 'png', 'pdf'],
  smallLetters: true,
  wrongType: 'File must be a valid format',
  limit: 5_000_000,
  tooLarge: 'File can`t uploaded because file size should not exceed 5MB',
};

/** A grievance: a new one, one that can still be changed, or one that is only looked at. */
@Component({
  selector: 'app-grievance-form',
  imports: [UI],
  templateUrl: './grievance-form.component.html',
  styleUrl: './grievance-form.component.css',
  providers: [NewGrievance],
})
export class GrievanceFormComponent implements OnInit {
  private readonly grievances = inject(GrievanceService);
  private readonly alertService = inject(AlertService);
  private readonly newGrievance = inject(NewGrievance);
  private readonly session = inject(UserSessionService);
  protected readonly uploadService = inject(UploadService);

  readonly language = input.required<Language>();
  /** As the list has it; none for a new one. */
  readonly grievance = input<ListedGrievance>();
  /** What the platform knows of the staff member; empty until that has come. */
  readonly staff = input.required<Partial<GrievanceStaff>>();
  /** Tells the list that it has changed, and what was saved. The user may have gone back to it meanwhile. */
  readonly changed = input.required<(saved?: Grievance) => void>();
  readonly done = output();

  protected readonly texts = computed(() => textsIn(this.language()));
  protected readonly text = computed(() => this.texts().langJson);
  /** As the platform has it; undefined for a new one. */
  private readonly row = signal<ListedGrievance | undefined>(undefined);
  protected readonly person = computed(() => ({ ...this.staff(), ...this.row() }));
  protected readonly facts = computed(() => {
    const text = this.text();
    const person = this.person();
    return [
      { label: text.StaffId, value: person.staffId },
      { label: text.StaffName, value: person.staffName },
      { label: text.StaffDistrict, value: person.staffDist },
      { label: text.StaffBlock, value: person.staffBlock },
      { label: text.StaffDesignation, value: person.staffDesign },
      { label: text.CurrentlyWorkingIn, value: person.staffSchool },
      { label: text.StaffStatus, value: person.staffStatus },
    ];
  });
  /** The office has not taken it up yet. */
  protected readonly isOpen = computed(() => isOpen(this.row() ?? { GrievanceStatus: SUBMITTED }));
  protected readonly resolutions = computed(() => (this.row() ? resolutionsOf(this.row()!) : []));

  protected readonly form = signal(grievanceForm());
  protected readonly date = signal('');
  protected readonly documentArr = signal<readonly DocumentSlot[]>([]);
  /** The platform has taken a new grievance, but gave it no number. */
  private unnumbered?: Code;

  protected readonly proof = PROOF;
  protected readonly existing = EXISTING;
  protected readonly other = OTHER;
  protected readonly first = DOCUMENTS[0];
  protected readonly slots = DOCUMENTS.length;
  protected readonly today = today();
  protected readonly pendingDays = pendingDays;
  protected readonly onChange = { category: categoryChosen, issue: issueChosen, type: typeChosen };

  private readonly destroyRef = inject(DestroyRef);
  protected readonly saved = new EditedRecord<Code, ResponseEnvelope<ListedGrievance[]>>({
    name: (IndexId) => `grievance/${IndexId}`,
    ask: async (IndexId) => {
      const answer = await this.grievances.stored(IndexId);
      return rowsOf(answer).length ? answer : undefined; // what was listed is still there: a refusal tells nothing
    },
    value: (answer) => rowsOf(answer).map(contentOf).join(),
    isFinal: (answer) => !rowsOf(answer).every(isOpen),
    overtaken: CHANGED,
    show: (answer) => this.show(rowsOf(answer)[0]),
  });
  /** What was entered when the form was shown, or accepted. */
  private known?: string;
  protected readonly isUnsaved = () => this.saved.isKnown() && this.entered() !== this.known;
  protected readonly leave = () => {
    this.changed()();
    this.done.emit();
  };

  constructor() {
    effect(() => this.takeMobile(this.form(), this.staff().staffMobile));
  }

  ngOnInit() {
    const row = this.grievance();
    this.saved.know(row?.IndexId, { dataStatus: true, result: row ? [row] : [] });
  }

  private show(row?: ListedGrievance) {
    const form = grievanceForm(row ?? { GrievanceCategory: '1' });
    if (!row) categoryChosen(form);
    this.row.set(row);
    if (!this.isOpen()) form.disable();
    const { GrievanceDate } = form.controls;
    this.date.set(GrievanceDate.value);
    GrievanceDate.valueChanges.subscribe((date) => this.date.set(date));
    this.documentArr.set(row ? DOCUMENTS.filter((slot) => row[slot]) : [DOCUMENTS[0]]);
    this.form.set(form);
    this.known = this.entered();
  }

  private entered = () => JSON.stringify(this.form().getRawValue());

  /** Without a number of its own, a grievance takes the one that the platform knows. It may come late or be wrong. */
  private takeMobile({ controls: { MblNo } }: GrievanceForm, mobile: Code) {
    if (!this.isOpen() || !mobile || MblNo.value || MblNo.dirty) return;
    const isUntouched = this.entered() === this.known;
    MblNo.setValue(String(mobile));
    MblNo.markAsDirty();
    if (isUntouched) this.known = this.entered();
  }

  protected addDocument() {
    const next = DOCUMENTS.find((slot) => !this.documentArr().includes(slot));
    if (next) this.documentArr.update((slots) => [...slots, next]);
  }

  protected deleteDocumet(slot: DocumentSlot) {
    this.form().controls[slot].setValue('');
    this.documentArr.update((slots) => slots.filter((other) => other !== slot));
  }

  /** The first document is required: its field stays, and what it held too unless the file was of a wrong kind. */
  protected refused(slot: DocumentSlot, refusal: string) {
    if (slot !== this.first) this.deleteDocumet(slot);
    else if (refusal === PROOF.wrongType) this.form().controls[slot].setValue('');
  }

  protected download(key: string) {
    openOutside(this.uploadService.publicAddressOf(key));
  }

  protected readonly onValidateGrievanceForm = async () => {
    if (this.form().invalid) return this.showGaps();
    const row = this.row();
    await (row ? this.update(row) : this.raise());
  };

  private showGaps() {
    if (this.form().controls[this.first].invalid && !this.documentArr().includes(this.first)) this.addDocument();
    this.form().markAllAsTouched();
    this.alertService.error('Please Fill all the Required Fields');
    showFirstGap();
  }

  private async update(row: ListedGrievance) {
    let record: Grievance | undefined;
    const isSaved = await this.saved.replace(contentOf(this.record(row)), async (stored) => {
      const [listed] = rowsOf(stored);
      record = this.record(listed);
      const answer = await this.grievances.saveStaffGrievance({ records: record });
      if (!this.alertService.outcome(answer)) return false;
      void this.grievances.follow(answer, record, listed);
      return true;
    });
    if (!isSaved) return;
    this.accepted(record);
    this.close();
  }

  /** When the platform takes it without a number, it is saved once more, over the first: that should give one. */
  private async raise(): Promise<void> {
    if (!(await this.isDeclared())) return;
    const record = this.record({ IndexId: '', GrNo: '' });
    const recordOver = (stored: Partial<Grievance>) => this.record(stored);
    const answer = await (this.unnumbered
      ? this.newGrievance.sendOver(this.unnumbered, recordOver)
      : this.newGrievance.send(record, recordOver));
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.accepted(record);
    void this.grievances.follow(answer, record);
    if (answer.Grno) {
      await this.acknowledge(answer.Grno, record.MblNo);
    } else if (this.unnumbered || !answer.IndxID || this.destroyRef.destroyed) {
      // Without its key a repeat would file it a second time.
      this.close();
      this.alertService.outcome(answer);
    } else {
      this.unnumbered = answer.IndxID;
      await this.raise();
    }
  }

  private accepted(record?: Grievance) {
    this.known = this.entered();
    this.changed()(record);
  }

  private async acknowledge(number: Code, mobile: Code) {
    const reference = referenceNumber(this.session.block_id(), number);
    this.grievances.sendOTP(reference, mobile);
    if (await this.grievances.onAlert(REFERENCE, this.language(), reference)) this.close();
  }

  private close() {
    if (!this.destroyRef.destroyed) this.done.emit();
  }

  private async isDeclared(): Promise<boolean> {
    const result = await this.grievances.onAlert(DECLARATION, this.language());
    if (!result || result.values?.length) return !!result;
    this.alertService.error('Please Select Checkbox');
    return this.isDeclared();
  }

  /** What is entered, in the place of a listed grievance. */
  private record(listed: Partial<ListedGrievance>): Grievance {
    const values = this.form().getRawValue();
    const isPending = values.GrievanceType === EXISTING && values.GrievanceDate;
    return recordOf({
      ...listed,
      ...values,
      FileNumber: values.FileNumber.toUpperCase(),
      grievancePendays: isPending ? pendingDays(values.GrievanceDate) : '',
      GrievanceStatus: SUBMITTED,
      TeacherId: this.person().staffId ?? this.session.teacher_id(),
      SchoolKeyId: this.session.school(),
      BlkId: this.session.block_id() || '000',
    });
  }
}
