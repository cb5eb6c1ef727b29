import { Component, computed, DestroyRef, effect, inject, input, OnInit, output, signal } from '@angular/core';
import type { Grievance, GrievanceAnswer, GrievanceStaff, ListedGrievance } from '../../core/api/staff';
import { openOutside } from '../../core/device/outside';
import { AlertService } from '../../core/feedback/alert.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { UploadService } from '../../core/files/upload.service';
import { Code } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SENT_BEFORE, UnansweredService } from '../../core/http/unanswered.service';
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
  contentOf,
  DOCUMENTS,
  DocumentSlot,
  isOpen,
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

/** The platform has it. */
type FiledGrievance = Pick<Grievance, 'IndexId' | 'GrievanceStatus'> & Partial<Grievance>;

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
  private readonly turns = inject(SaveTurns);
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
  protected readonly person = computed(() => ({ ...this.staff(), ...this.grievance() }));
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
  private readonly status = computed(() => (this.grievance() ? Number(this.grievance()!.GrievanceStatus) : SUBMITTED));
  /** The office has not taken it up yet. */
  protected readonly isOpen = computed(() => this.status() === SUBMITTED);
  protected readonly resolutions = computed(() =>
    this.status() === RESOLVED || this.status() === 6 ? resolutionsOf(this.grievance()!) : [],
  );

  protected form!: GrievanceForm;
  protected readonly date = signal('');
  protected readonly documentArr = signal<readonly DocumentSlot[]>([]);
  /** A new grievance that got no number: the next save writes over it. */
  private filed?: FiledGrievance;
  /** This form has sent its new grievance, with or without an answer. */
  private wasSent = false;

  protected readonly proof = PROOF;
  protected readonly existing = EXISTING;
  protected readonly other = OTHER;
  protected readonly first = DOCUMENTS[0];
  protected readonly slots = DOCUMENTS.length;
  protected readonly today = today();
  protected readonly pendingDays = pendingDays;
  protected readonly onChange = { category: categoryChosen, issue: issueChosen, type: typeChosen };

  private readonly destroyRef = inject(DestroyRef);
  /** As it was opened, or accepted. */
  private safe?: string;
  protected readonly isUnsaved = () => this.entered() !== this.safe;
  protected readonly leave = () => {
    this.changed()();
    this.done.emit();
  };

  constructor() {
    effect(() => this.takeMobile(this.staff().staffMobile));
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
    const listed = this.grievance();
    if (listed) await this.turns.take(`grievance ${listed.IndexId}`, () => this.update(listed));
    else await this.raise();
  };

  private showGaps() {
    if (this.form.controls[this.first].invalid && !this.documentArr().includes(this.first)) this.addDocument();
    this.form.markAllAsTouched();
    this.alertService.error('Please Fill all the Required Fields');
    showFirstGap();
  }

  private async update(listed: ListedGrievance) {
    const record = this.record(listed);
    const stored = await this.grievances.stored(listed.IndexId);
    if (stored === undefined) return this.alertService.refused(undefined);
    this.turns.sent.add(contentOf(record));
    const isKnown = (content: string) => content === contentOf(listed) || this.turns.sent.has(content);
    if (stored && !(isOpen(stored) && isKnown(contentOf(stored)))) {
      this.changed()();
      this.close();
      return this.alertService.warning(isOpen(stored) ? OVERTAKEN : TAKEN_UP, 4000);
    }
    const answer = await this.grievances.saveStaffGrievance({ records: record });
    if (!this.alertService.outcome(answer)) return;
    this.accepted(record);
    this.close();
    void this.grievances.follow(answer, record, listed);
  }

  private async raise(): Promise<void> {
    if (!(await this.isDeclared())) return;
    const record = this.record({ IndexId: '', GrNo: '' });
    const answer = await (this.filed ? this.refile(this.filed) : this.file(record));
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.accepted(record);
    void this.grievances.follow(answer, record);
    if (answer.Grno) {
      await this.acknowledge(answer.Grno, record.MblNo);
    } else if (this.filed || !answer.IndxID || this.destroyRef.destroyed) {
      // Without its key a repeat would file it a second time.
      this.close();
      this.alertService.outcome(answer);
    } else {
      this.filed = { IndexId: answer.IndxID, GrievanceStatus: SUBMITTED };
      await this.raise();
    }
  }

  /** A new one. The document tells whether the platform has one that got no answer. */
  private async file(record: Grievance): Promise<GrievanceAnswer | undefined> {
    const sent = await this.unanswered.sent<{ record: Grievance }>(NEW);
    return this.unanswered.add(NEW, record, {
      rows: () => this.grievances.list(),
      id: 'IndexId',
      isSent: (row, { [this.first]: document }) => row[this.first] === document,
      post: () => {
        this.wasSent = true;
        return this.grievances.saveStaffGrievance({ records: record });
      },
      correct: async (row) => {
        if (contentOf(sent!.record) === contentOf(record)) return { ...numbered(row), dataStatus: true };
        if (this.wasSent) return this.refile(row);
        await this.unanswered.settled(NEW); // another one, entered after it
        return SENT_BEFORE;
      },
    });
  }

  /** Writes what was entered over what the platform has, unless the office has taken that up. */
  private async refile({ IndexId }: FiledGrievance): Promise<GrievanceAnswer | undefined> {
    const stored = await this.grievances.stored(IndexId);
    if (stored === undefined) return undefined;
    const row: FiledGrievance = stored ?? { IndexId, GrievanceStatus: SUBMITTED };
    if (!isOpen(row)) {
      this.alertService.warning(TAKEN_UP, 4000);
      return { ...numbered(row), dataStatus: true };
    }
    const answer = await this.grievances.saveStaffGrievance({ records: this.record(row) });
    return answer && { ...answer, Grno: answer.Grno ?? row.GrNo };
  }

  private accepted(record: Grievance) {
    this.safe = this.entered();
    this.changed()(record);
  }

  private async acknowledge(number: Code, mobile: Code) {
    const reference = referenceNumber(this.session.block_id(), number);
    this.grievances.sendOTP(reference, mobile);
    if (await this.grievances.onAlert(2, this.language(), reference)) this.close();
  }

  private close() {
    if (!this.destroyRef.destroyed) this.done.emit();
  }

  private async isDeclared(): Promise<boolean> {
    const result = await this.grievances.onAlert(1, this.language());
    if (!result || result.values?.length) return !!result;
    this.alertService.error('Please Select Checkbox');
    return this.isDeclared();
  }

  private record(listed: Partial<ListedGrievance>): Grievance {
    const values = this.form.getRawValue();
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

/** As the answer to a save has it. */
const numbered = ({ IndexId, GrNo }: FiledGrievance) => ({ IndxID: IndexId, Grno: GrNo });
