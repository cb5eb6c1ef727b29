import { Component, computed, effect, inject, input, OnInit, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import type { LeaveApplication, SavedLeave } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UnsavedWork } from '../../core/feedback/unsaved-work';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { FIRST_COUNTS } from '../../core/http/unanswered.service';
import { ofSession } from '../../core/session/of-session';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES, SANCTIONED } from '../leave-request';
import { detailsIn, TeacherDetailsService } from '../teacher-details.service';
import { Balances } from './balances';
import {
  AFTERNOON,
  FORENOON,
  LeaveForm,
  LeaveRule,
  leaveDays,
  refusalOf,
  RESTRICTED_HOLIDAYS,
  ruleOf,
  takesDocument,
} from './leave-rules';
import { SentLeaves } from './sent-leaves';

/** What the page was opened with. */
type Query = Partial<Record<'menu' | 'Designation' | 'Category' | 'Gender' | 'indexId' | 'leaveTypeId', string>>;

const REASON = /^[A-Za-z0-9 .!#$%^&*/;:,_~'@`-]*$/;
const DAYS = ['from_date', 'session1', 'to_date', 'session2'] as const;
const CASUAL = 2;
const MEDICAL = 6;
/** Statuses of an application, besides `SANCTIONED`. */
const APPLIED = 1;
const CONVERTED = 7;
const TIME_TO_READ = 4000;

/**
 * Applies for leave ("Apply Leaves"), or changes the type, reason and document of an application (its edit button in
 * `leavehistory`). Casual leave can be changed into medical leave, also when it is sanctioned.
 */
@Component({
  selector: 'app-leave-application',
  imports: [UI],
  templateUrl: './leave-application.component.html',
  styleUrl: './leave-application.component.css',
})
export class LeaveApplicationComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly sentLeaves = inject(SentLeaves);
  private readonly teachers = inject(TeacherDetailsService);
  private readonly leadBack = leadBack();
  private readonly unsaved = inject(UnsavedWork);

  readonly balances = input.required<Balances>();
  /** The application that is being edited. */
  readonly saved = input<SavedLeave>();
  readonly query = input.required<Query>();
  readonly balanceAsked = output();
  /** The application isn't any more what the form was opened with. */
  readonly outdated = output();

  protected readonly form = inject(NonNullableFormBuilder).group({
    LeaveTypeId: ['' as Code, Validators.required],
    from_date: ['', Validators.required],
    session1: ['' as Code, Validators.required],
    to_date: ['', Validators.required],
    session2: ['' as Code, Validators.required],
    suptFile: [''],
    reasonVal: ['', [Validators.required, Validators.pattern(REASON)]],
  });
  protected readonly value = toSignal(this.form.valueChanges.pipe(map(() => this.form.getRawValue())), {
    initialValue: this.form.getRawValue(),
  });

  protected readonly types = computed(() => {
    const { yearly, Service } = this.balances();
    const types = [...yearly, ...Service];
    if (!this.convertible()) return types;
    return types.filter(({ LeaveTypeId }) => [CASUAL, MEDICAL].some((type) => sameCode(type, LeaveTypeId)));
  });
  protected readonly typeOptions = computed(() =>
    this.types().map(({ LeaveType, LeaveTypeId }) => ({ label: LeaveType, value: LeaveTypeId })),
  );
  /** Casual leave that is edited may turn into medical leave. */
  private readonly convertible = computed(() => !!this.saved() && sameCode(this.query().leaveTypeId, CASUAL));
  private readonly rule = computed(() => ruleOf(this.value().LeaveTypeId));
  /** How many days the leave takes. */
  protected readonly dayFinal = computed(() => {
    const saved = this.saved();
    const value = this.value();
    return saved && sameCode(saved.LeaveTypeId, value.LeaveTypeId) ? Number(saved.LeaveDays) : leaveDays(value);
  });
  protected readonly takesDocument = computed(() => takesDocument(this.value().LeaveTypeId, this.dayFinal()));

  private readonly year = new Date().getFullYear();
  protected readonly firstDay = `${this.year}-01-01`;
  protected readonly lastDay = `${this.year + 1}-12-31`;
  protected readonly sessions = [
    { label: 'Forenoon', value: FORENOON },
    { label: 'Afternoon', value: AFTERNOON },
  ];
  protected readonly messages = { required: 'Field is required', pattern: 'Invalid Format' };

  /** The holidays that matter for the type chosen last; undefined when they could not be had. */
  private calendar: Promise<string[] | undefined> = Promise.resolve([]);

  constructor() {
    effect(() => {
      if (!this.takesDocument() && this.value().suptFile) this.form.controls.suptFile.setValue('');
    });
  }

  ngOnInit() {
    const saved = this.saved();
    if (saved) {
      const day = (date: Code) => dayText(date, 'yyyy-MM-dd');
      this.form.patchValue({ ...saved, from_date: day(saved.from_date), to_date: day(saved.to_date) });
      this.form.controls.reasonVal.removeValidators(Validators.required);
      if (sameCode(saved.LeaveTypeId, MEDICAL) && !this.convertible()) this.form.controls.LeaveTypeId.disable();
    }
    this.demandAsked();
  }

  protected asks(field: keyof LeaveForm) {
    return this.rule().asks.includes(field);
  }

  /** Nobody has to fill in what the type doesn't ask for; the days of a saved application stay as they are. */
  private demandAsked() {
    for (const field of [...DAYS, 'reasonVal'] as const) {
      const asked = field === 'from_date' || this.asks(field);
      const fixed = this.saved() && field !== 'reasonVal';
      if (asked && !fixed) this.form.controls[field].enable();
      else this.form.controls[field].disable();
    }
  }

  /** Another type was chosen: a new application begins afresh with it. */
  protected optionsFn() {
    if (!this.saved()) this.form.reset({ LeaveTypeId: this.value().LeaveTypeId });
    this.demandAsked();
    this.calendar = this.holidays(this.rule());
  }

  private startAnew() {
    this.form.reset();
    this.demandAsked();
  }

  /** A day was chosen. */
  protected autocalculate() {
    if (this.value().LeaveTypeId) return;
    this.alertService.error('Pleace Select Leave Type');
    this.form.patchValue({ from_date: '', to_date: '' });
  }

  private async holidays({ calendar }: LeaveRule): Promise<string[] | undefined> {
    if (!calendar) return [];
    const answer = await this.ulorService.TchrLeaveCalender(calendar);
    return answer && rowsWithin(answer.result).map((row) => row.date_yr);
  }

  readonly maySubmit = () => true;
  readonly isUnsaved = () => this.form.dirty;

  readonly submit = async () => {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.alertService.error('Field is Required');
      showFirstGap();
      return;
    }
    // What is sent is what was looked at, whatever is changed meanwhile.
    const [record, rule, calendar] = [this.record(), this.rule(), this.calendar];
    const { LeaveTypeId, LeaveFromDate: first, LeaveToDate: last } = record;
    const balance = this.types().find((type) => sameCode(type.LeaveTypeId, LeaveTypeId));
    const refusal = refusalOf(LeaveTypeId, record.LeaveDays, balance?.LeaveBalance);
    if (refusal) return this.alertService.error(refusal);

    const approver = await this.approverFor(rule);
    if (!approver) return;

    const restricted = rule.calendar === RESTRICTED_HOLIDAYS;
    const holidays = (await calendar) ?? (await this.holidays(rule));
    if (restricted && !holidays) return this.alertService.refused(undefined);
    if (restricted && !(first === last && holidays?.includes(first))) {
      return this.alertService.error('You select date is not matched with restricted holiday');
    }
    const onHoliday = !restricted && !!holidays?.some((day) => day === first || day === last);
    await this.leaveSubmission({ ...record, LvelimitId: approver.lvelimitId }, onHoliday);
  };

  /** Who is asked to approve, by the teacher's post. Nothing when that can't be told: the user hears why. */
  private async approverFor({ Src }: LeaveRule): Promise<{ lvelimitId: Code } | undefined> {
    // The form may have been opened before the hub knew the post.
    const details = this.query().Designation ? { dataStatus: true } : await this.teachers.ask();
    const { Designation = '', Category = '' } = { ...this.query(), ...(details && detailsIn(details)) };
    const answer = details && (await this.ulorService.getLeaveAprvldtls(Designation, Category, Src));
    const approver = answer?.dataStatus ? rowsWithin(answer.result)[0] : undefined;
    if (!answer) this.alertService.refused(undefined);
    else if (!approver) this.alertService.error('Something went wrong');
    return approver;
  }

  /** The application as it would be sent now, but for who approves it. */
  private record() {
    const value = this.value();
    const saved = this.saved();
    const keepsType = saved && sameCode(saved.LeaveTypeId, value.LeaveTypeId);
    const asked = <Field extends 'session1' | 'session2' | 'reasonVal'>(field: Field) =>
      (this.asks(field) || keepsType ? value[field] : '') ?? '';
    const converts = saved && this.convertible() && sameCode(saved.ApplicationStatus, SANCTIONED);
    return {
      IndxId: saved && this.query().indexId,
      TchrId: this.session.teacher_id(),
      SchlId: this.session.school_key_id(),
      TchrType: this.session.teacher_type(),
      AppliedDate: today(),
      LeaveTypeId: value.LeaveTypeId,
      LeaveDayType: 0,
      LeaveFromDate: value.from_date,
      LeaveToDate: value.to_date || null,
      LeaveSession: asked('session1'),
      LeaveSession2: asked('session2'),
      LeaveDays: this.dayFinal(),
      file: value.suptFile ?? '',
      Remarks: asked('reasonVal'),
      ApplicationStatus: converts ? CONVERTED : APPLIED,
      LveChgFlag: converts ? 1 : 0,
      LveChgDays: converts ? saved.LeaveDays : '',
    };
  }

  private async leaveSubmission(record: LeaveApplication, onHoliday: boolean) {
    let isSent = false;
    const post = () => {
      isSent = true;
      return this.ulorService.saveAppliedLeave({ records: [record] });
    };
    const saved = this.saved();
    const answer = await (saved
      ? this.sentLeaves.change(record, saved, post, () => this.outdated.emit())
      : this.sentLeaves.add(record, post));
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    const isCorrected = !isSent && !saved && (await this.sentLeaves.isCorrected(record));
    this.form.markAsPristine();
    await this.leave();
    if (isCorrected) return this.alertService.warning(FIRST_COUNTS, TIME_TO_READ);
    if (!isSent) {
      return this.alertService.success('Your leave application has arrived. Please check its status.', TIME_TO_READ);
    }
    if (onHoliday) {
      this.alertService.error('You select date is matched with public holiday', TIME_TO_READ);
      await ofSession(new Promise((resolve) => setTimeout(resolve, TIME_TO_READ + 300)));
    }
    this.alertService.success(
      'Thank you for applying. Leave application under process. Please check status in 24 hrs.',
      TIME_TO_READ,
    );
  }

  /** A form that stays, under the history, is emptied: who comes back would apply a second time. */
  private async leave() {
    if (!(await this.leadBack(LEAVE_TILES)) && !this.saved()) this.startAnew();
  }

  protected async goleaveHistory() {
    // A change was opened from the history: the way back there closes it.
    if (this.saved()) {
      if (!(await this.alertService.mayDrop(this.unsaved.exists()))) return;
      this.form.markAsPristine(); // it may lie below the history, and nobody is asked twice
    }
    const { menu, Designation, Category, Gender } = this.query();
    const SchlId = this.session.school_key_id();
    const queryParams = { menu, from_page: 'e-sr', Designation, Category, SchlId, Gender };
    await this.nav.navigateForward(['/tabs/leavehistory'], { queryParams });
  }
}
