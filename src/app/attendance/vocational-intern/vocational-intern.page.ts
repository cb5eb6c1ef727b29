import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { InternshipPupil, InternshipRecord, InternshipVisit } from '../../core/api/attendance';
import { UlorService } from '../../core/api/ulor.service';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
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
  YES_NO,
} from './visit-rules';

const PHOTO: FileRule = {
  limit: 4_000_000,
  tooLarge: 'File Can`t uploaded because Image size should not exceed 4MB',
  wrongType: 'Only JPG, JPEG, or PNG file types are allowed.',
};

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
  private readonly turns = inject(SaveTurns);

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
  /** What became of the latest choice; "open" when there is a record to fill in or to read. */
  protected readonly stage = signal<'waiting' | 'loading' | 'failed' | 'open'>('waiting');
  protected readonly wasTried = signal(false);

  private position?: Position;
  /** The photo that the server has. */
  private storedPhoto: Partial<InternshipRecord> = {};
  /** Answers for an earlier choice are dropped. */
  private choice?: object;

  /** What the server had of the open half when it was shown. */
  private shownHalf = '';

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
  /** Stays in view while the same record is read again. */
  protected readonly isShown = () =>
    this.stage() === 'open' || (this.stage() === 'loading' && this.department() && this.pupils().length);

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
    this.choice = undefined;
    this.stage.set('waiting');
    if (!visit_date) return;

    const user = this.session.ulor_username();
    const answer = await this.latest(this.ulorService.vocIndustryDet(user, visit_date));
    if (!answer) return;
    const visits = rowsOf(answer);
    this.stage.set('waiting');
    if (!visits.length) return this.alertService.warning('No visit found on this day.');
    this.record.patchValue({ visit_idx_id: visits[0].visit_idx_id });
    this.visits.set(visits);
  };

  protected readonly chooseDepartment = () => {
    this.opened.update((opened) => ({ ...opened, sprwise_idx_id: this.department() }));
    this.openHalf.set(FORENOON);
    this.fill({}, []);
    return this.changeSubDep();
  };

  /** Goes to a half of the day. The afternoon follows once the forenoon is saved. */
  protected async zoomButton(half: HalfDay) {
    if (half === AFTERNOON && !this.pupils()[0]?.id) {
      this.alertService.warning('Please save the FN details');
      return undefined;
    }
    if (!(await this.alertService.mayDrop(this.isUnsaved()))) return undefined;
    this.openHalf.set(half);
    return this.changeSubDep();
  }

  /** Shows what the server has of the sub-department. */
  private async changeSubDep() {
    const answer = await this.latest(this.vocStuList());
    if (!answer) return;
    const rows = rowsOf(answer);
    this.show(rows);
    if (!rows.length) {
      this.alertService.warning(
        answer.dataStatus
          ? 'No records were found for this date and department.'
          : 'No student found on this department.',
      );
    }
    this.stage.set('open');
  }

  private show(rows: readonly InternshipPupil[]) {
    this.fill(rows.length ? { ...rows[0], id: rows[0].visit_id } : {}, rows);
    this.shownHalf = contentOf(rows[0] ?? {}, rows, this.openHalf());
  }

  /** The pupils of the chosen sub-department, with the record of the day. */
  private vocStuList() {
    const { sprwise_idx_id, visit_date } = this.record.getRawValue();
    const visit = this.visits().find((row) => sameCode(row.sprwise_idx_id, sprwise_idx_id));
    return this.ulorService.vocStuList(visit?.visit_idx_id, sprwise_idx_id, visit_date);
  }

  /** Tries the latest choice again. */
  protected readonly retry = () => (this.department() ? this.changeSubDep() : this.selectVisitDate());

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

  protected readonly submitForm = async () => {
    this.wasTried.set(true);
    this.record.markAllAsTouched();
    const isMarked = !isOngoing(this.record.getRawValue(), this.openHalf()) || !this.pupils().some(this.isUnmarked);
    if (this.record.valid && isMarked) return this.turns.take('internship', () => this.send());
    this.alertService.warning('Please fill all the fields');
    showFirstGap();
  };

  /** Another phone may have saved since: the other half goes back as the server has it by now. */
  private async send() {
    const { choice } = this;
    const half = this.openHalf();
    const entered = this.record.getRawValue();
    const marked = this.pupils();
    const answer = await this.vocStuList();
    if (this.choice !== choice) return;
    if (!answer) return this.alertService.refused(undefined);
    const rows = rowsOf(answer);
    this.turns.sent.add(contentOf(entered, marked, half));
    if (rows.length && this.isFromElsewhere(contentOf(rows[0], rows, half))) {
      this.show(rows);
      return this.alertService.overtaken();
    }

    const { record, pupils } = besideStored(rows, entered, marked, half);
    const hasNewPhoto = entered.visit_photo !== this.storedPhoto.visit_photo;
    if (!hasNewPhoto && rows[0]?.visit_photo) Object.assign(record, pick(rows[0], PHOTO_FIELDS));
    const now = new Date().toISOString();
    const { latitude, longitude } = this.position ?? {};
    const stuAttendance = pupils.map((pupil) => savedPupil(pupil, half, now));
    const saved = await this.ulorService.vocAtteUpt({ records: { ...record, latitude, longitude, stuAttendance } });
    if (!this.alertService.outcome(saved) || this.choice !== choice) return;
    this.record.markAsPristine();
    void this.changeSubDep();
  }

  private isFromElsewhere(storedHalf: string) {
    return storedHalf !== this.shownHalf && !this.turns.sent.has(storedHalf);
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

  /** Nothing when a later choice was made meanwhile, or when the request failed, which the page then shows. */
  private async latest<T>(request: Promise<T | undefined>): Promise<T | undefined> {
    const choice = (this.choice = {});
    this.stage.set('loading');
    const answer = await request;
    if (this.choice !== choice) return undefined;
    if (!answer) {
      this.stage.set('failed');
      this.alertService.refused(undefined); // the page shows it too, but further down
    }
    return answer;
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
