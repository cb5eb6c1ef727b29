import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { InternshipPupil, InternshipRecord, InternshipVisit } from '../../core/api/attendance';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { EditedRecord } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { YES_NO } from '../../core/questions/question';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { onOpened } from '../../core/ui/on-opened';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import {
  AFTERNOON,
  besideStored,
  contentOf,
  FIELDS,
  FORENOON,
  HalfDay,
  isCancelled,
  isOngoing,
  KEPT,
  pick,
  QUESTIONS,
  requiredIn,
  savedPupil,
  VISIT_STATUSES,
  VisitRecord,
} from './visit-rules';

const PHOTO: FileRule = {
  limit: 4_000_000,
  tooLarge: 'File Can`t uploaded because Image size should not exceed 4MB',
  wrongType: 'Only JPG, JPEG, or PNG file types are allowed.',
};

/** A half of the day in a sub-department. */
interface Opened {
  visit?: InternshipVisit;
  date: string;
  half: HalfDay;
}

/**
 * A day of an internship: how the visit went, and which pupils were there. The teacher chooses the date, then one of the
 * sub-departments that are visited on it. The forenoon is filled in and saved first, then the afternoon.
 */
@Component({
  selector: 'app-voc-industrial-visit',
  imports: [UI],
  templateUrl: './vocational-intern.page.html',
  styleUrl: './vocational-intern.page.css',
})
export default class VocIndustrialVisitPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly positions = inject(PositionService);
  private readonly session = inject(UserSessionService);

  protected readonly statuses = VISIT_STATUSES;
  protected readonly yesNo = YES_NO;
  protected readonly questions = QUESTIONS;
  protected readonly halves = [FORENOON, AFTERNOON];
  protected readonly marks = [
    { name: 'P', code: '1' },
    { name: 'A', code: '2' },
  ];
  protected readonly photoRule = PHOTO;
  protected readonly galleryRule = { ...PHOTO, firstDot: true };
  protected readonly isOngoing = isOngoing;
  protected readonly isCancelled = isCancelled;

  protected readonly today = signal(today());
  protected record = this.emptyRecord();
  /** What the record is about. In its own fields the user may be choosing something else. */
  private readonly opened = signal<Partial<Pick<VisitRecord, 'visit_date' | 'sprwise_idx_id'>>>({});
  /** A row for each sub-department that is visited on the date. */
  protected readonly visits = signal<readonly InternshipVisit[]>([]);
  protected readonly departments = computed(() =>
    this.visits().map((row) => ({ value: row.sprwise_idx_id, label: row.sub_department })),
  );
  protected readonly openHalf = signal(FORENOON);
  protected readonly pupils = signal<readonly InternshipPupil[]>([]);
  protected readonly wasTried = signal(false);

  private position?: Position;
  /** The photo that the server has. */
  private storedPhoto: Partial<InternshipRecord> = {};

  protected readonly visitsOfDay = new SavedRecord<string, ResponseEnvelope<InternshipVisit[]>>(
    (date) => this.ulorService.vocIndustryDet(this.session.ulor_username(), date),
    (answer) => this.showVisits(rowsOf(answer)),
  );
  protected readonly saved = new EditedRecord<Opened, ResponseEnvelope<InternshipPupil[]>>({
    name: ({ visit, date }) => `internship/${date}/${visit?.sprwise_idx_id}`,
    ask: ({ visit, date }) => this.ulorService.vocStuList(visit?.visit_idx_id, visit?.sprwise_idx_id, date),
    value: (answer, { half }) => contentOf(rowsOf(answer)[0] ?? {}, rowsOf(answer), half),
    overtaken: OVERTAKEN, // opened without its pupils, the form can't count
    show: (answer) => this.show(answer),
  });

  private readonly enter = onOpened(
    () => today(),
    (day) => {
      this.today.set(day);
      this.selectVisitDate('');
    },
  );

  ionViewWillEnter() {
    this.enter();
    this.positions.current().then((position) => (this.position = position ?? this.position));
  }

  protected readonly isUnsaved = () => KEPT.some((field) => this.record.controls[field].dirty);

  protected readonly isEditable = () => this.opened().visit_date === this.today();
  protected readonly department = () => this.record.value.sprwise_idx_id;

  /** Another date or sub-department drops what isn't saved: whoever keeps it gets the old choice back. */
  protected async choose(open: () => unknown) {
    if (await this.alertService.mayDrop(this.isUnsaved())) await open();
    else this.record.patchValue(this.opened());
  }

  protected readonly selectVisitDate = async (visit_date = this.record.value.visit_date) => {
    this.opened.set({ visit_date, sprwise_idx_id: '' });
    this.visits.set([]);
    this.openHalf.set(FORENOON);
    this.record = this.emptyRecord(visit_date);
    this.saved.forget();
    this.visitsOfDay.forget();
    if (visit_date) await this.visitsOfDay.read(visit_date);
  };

  private showVisits(visits: readonly InternshipVisit[]) {
    this.visits.set(visits);
    if (visits.length) this.record.patchValue({ visit_idx_id: visits[0].visit_idx_id });
    else this.alertService.warning('No visit found on this day.');
  }

  protected readonly chooseDepartment = () => {
    this.opened.update((opened) => ({ ...opened, sprwise_idx_id: this.department() }));
    return this.open(FORENOON);
  };

  /** Goes to a half of the day. The afternoon follows once the forenoon is saved. */
  protected async zoomButton(half: HalfDay) {
    if (half === AFTERNOON && !this.pupils()[0]?.id) {
      this.alertService.warning('Please save the FN details');
      return;
    }
    if (await this.alertService.mayDrop(this.isUnsaved())) await this.open(half);
  }

  private async open(half: HalfDay) {
    this.openHalf.set(half);
    this.fill({}, []);
    const visit = this.visits().find((row) => sameCode(row.sprwise_idx_id, this.department()));
    await this.saved.read({ visit, date: this.record.value.visit_date, half });
    if (this.saved.hasFailed()) this.alertService.refused(undefined); // the page shows it too, but further down
  }

  private show(answer: ResponseEnvelope<InternshipPupil[]>) {
    const rows = rowsOf(answer);
    this.fill(rows.length ? { ...rows[0], id: rows[0].visit_id } : {}, rows);
    if (rows.length) return;
    this.alertService.warning(
      answer.dataStatus
        ? 'No records were found for this date and department.'
        : 'No student found on this department.',
    );
  }

  /** What was entered for the earlier status goes. */
  protected changeStatus() {
    const { remark, mark } = this.openHalf();
    const emptied = this.openHalf() === AFTERNOON ? QUESTIONS.flatMap(({ answer, remark }) => [answer, remark]) : [];
    this.record.patchValue({ ...blank([remark, ...emptied]), ...this.storedPhoto });
    this.pupils.update((pupils) => pupils.map((pupil) => ({ ...pupil, [mark]: '' })));
    this.sessionChange();
  }

  protected changeAnswer(remark: string) {
    this.record.patchValue({ [remark]: '' });
    this.sessionChange();
  }

  protected readonly isExplained = ({ answer, explained }: (typeof QUESTIONS)[number]) =>
    sameCode(this.record.getRawValue()[answer], explained);

  protected photoChanged(key: string) {
    if (key) this.record.patchValue({ photo_updated_at: new Date().toISOString() });
  }

  protected markStatus(marked: InternshipPupil, code: string) {
    const { mark } = this.openHalf();
    this.record.controls[this.openHalf().status].markAsDirty();
    this.pupils.update((pupils) => pupils.map((pupil) => (pupil === marked ? { ...pupil, [mark]: code } : pupil)));
  }

  protected readonly isMarked = (pupil: InternshipPupil, code: string) => sameCode(pupil[this.openHalf().mark], code);
  protected readonly isUnmarked = (pupil: InternshipPupil) => !pupil[this.openHalf().mark];

  protected readonly submitForm = () =>
    this.saved.save(async () => {
      this.wasTried.set(true);
      this.record.markAllAsTouched();
      const isMarked = !isOngoing(this.record.getRawValue(), this.openHalf()) || !this.pupils().some(this.isUnmarked);
      if (this.record.valid && isMarked) return this.send();
      this.alertService.warning('Please fill all the fields');
      showFirstGap();
      return false;
    });

  /** Another phone may have saved since: the other half goes back as the server has it by now. */
  private async send(): Promise<boolean> {
    const form = this.record;
    const half = this.openHalf();
    const entered = form.getRawValue();
    const marked = this.pupils();
    const hasNewPhoto = entered.visit_photo !== this.storedPhoto.visit_photo;
    const isAccepted = await this.saved.replace(contentOf(entered, marked, half), async (answer) => {
      const rows = rowsOf(answer);
      const { record, pupils } = besideStored(rows, entered, marked, half);
      if (!hasNewPhoto && rows[0]?.visit_photo) Object.assign(record, pick(rows[0], PHOTO_FIELDS));
      const now = new Date().toISOString();
      const { latitude, longitude } = this.position ?? {};
      const stuAttendance = pupils.map((pupil) => savedPupil(pupil, half, now));
      const records = { ...record, latitude, longitude, stuAttendance };
      return this.alertService.outcome(await this.ulorService.vocAtteUpt({ records }));
    });
    if (isAccepted) form.markAsPristine();
    return isAccepted;
  }

  private fill(record: Partial<VisitRecord>, pupils: readonly InternshipPupil[]) {
    this.record.patchValue({ ...blank(['id', ...KEPT]), ...pick(record, ['id', ...KEPT]) });
    this.storedPhoto = pick(this.record.getRawValue(), PHOTO_FIELDS);
    this.record.markAsUntouched();
    this.record.markAsPristine();
    this.pupils.set(pupils);
    this.wasTried.set(false);
    this.sessionChange();
  }

  /** What must be filled in depends on the half of the day and on what is filled in already. */
  private sessionChange() {
    const required = requiredIn(this.record.getRawValue(), this.openHalf());
    for (const field of FIELDS) {
      const control = this.record.controls[field];
      control.setValidators(required.includes(field) ? Validators.required : null);
      control.updateValueAndValidity();
    }
  }

  /** Only today's record can be changed. */
  private emptyRecord(visit_date = '') {
    const disabled = visit_date !== this.today();
    const controls = FIELDS.map((field) => [field, new FormControl<any>({ value: '', disabled })]);
    const record = new FormGroup(Object.fromEntries(controls) as Record<keyof VisitRecord, FormControl>);
    record.controls.visit_date.enable();
    record.controls.sprwise_idx_id.enable();
    record.patchValue({ visit_date, updated_by: this.session.ulor_username() });
    return record;
  }
}

const PHOTO_FIELDS = ['visit_photo', 'photo_updated_at'] as const;

const blank = (fields: readonly (keyof VisitRecord)[]) => Object.fromEntries(fields.map((field) => [field, '']));
