import { Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import type { FoundTrainingSession, TrainingJoining } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { SENT_BEFORE, UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { isComplete } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { SessionLists } from './session-lists';
import { dayLine, labelOf, PARTICIPANTS_PURPOSES, SCHOOL, sessionsIn } from './sessions';
import { demandVenue, SHORT_CODE, VenueComponent } from './venue.component';

/** The purpose was changed after a joining that got no answer. */
const JOINED = 'You have joined this session already, with the purpose that you chose first.';

/** Where a participant finds a training session by its one-time code, and joins it. */
@Component({
  selector: 'app-otp-connect',
  imports: [UI, VenueComponent],
  templateUrl: './otp-connect.page.html',
})
export default class OtpConnectPage {
  private readonly ulorService = inject(UlorService);
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  protected readonly form = inject(NonNullableFormBuilder).group({
    program: ['', Validators.required],
    purpose: ['', Validators.required],
    venue: [SCHOOL, Validators.required],
    udisecode: [''],
    district: [''],
    otp: ['', Validators.required],
  });
  protected readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  private readonly venue = viewChild.required(VenueComponent);
  private readonly details = viewChild<unknown, ElementRef<HTMLElement>>('details', { read: ElementRef });

  protected readonly teacher_name = inject(UserSessionService).teacher_name();
  protected readonly purposes = PARTICIPANTS_PURPOSES;
  protected readonly lists = new SessionLists();
  protected readonly day = signal(today());
  protected readonly dayLine = dayLine;
  /** Of an empty field: nothing until a check was refused. */
  protected readonly missing = signal('');

  /** The session that the code belongs to, and the code. */
  protected readonly found = signal<{ session: FoundTrainingSession; otp: string } | undefined>(undefined);
  protected readonly facts = computed((): [string, Code][] => {
    const session = this.found()?.session;
    return [
      ['Date', session?.TrainingDate],
      ['Program', labelOf(this.lists.programmes(), session?.PgrmType)],
      ['Location', session?.VenueLocation],
      ['Start Time', dayText(session?.StartTime, 'h:mm a')],
      ['End Time', dayText(session?.EndTime, 'h:mm a')],
    ];
  });

  protected readonly isUnsaved = () => this.form.dirty;

  ionViewWillEnter() {
    this.day.set(today());
    this.lists.read();
  }

  protected readonly verify = async () => {
    this.missing.set(this.form.invalid ? 'Field is Required' : '');
    if (!isComplete(this.form, this.alertService, 'Please Enter Valid Data')) return;
    const { program, venue, udisecode, district, otp } = this.form.getRawValue();
    const isSchool = venue === SCHOOL;
    const objections = [
      otp.length === 6 ? '' : 'Please Enter 6 Digit OTP data',
      isSchool && udisecode.length < 11 ? SHORT_CODE : '',
    ].filter(Boolean);
    for (const objection of objections) this.alertService.error(objection);
    if (objections.length) return this.found.set(undefined);

    const school = isSchool ? await this.venue().found() : undefined;
    if (school === null) this.found.set(undefined);
    if (isSchool && !school) return;
    const answer = await this.ulorService.GetProgDetByOtp(venue, otp, program, school ? school.SclId : district);
    const [session] = sessionsIn(answer);
    if (answer) this.found.set(session && { session, otp });
    if (!session) return this.alertService.refused(answer?.dataStatus ? { message: 'No Data Found' } : answer);
    setTimeout(() => {
      const details = this.details()?.nativeElement;
      details?.scrollIntoView({ behavior: 'smooth', block: 'end' });
      details?.querySelector('h2')!.focus({ preventScroll: true });
    });
  };

  protected readonly confirm = async () => {
    const { session, otp } = this.found()!;
    const { IndxId, TrainerId, PgrmType } = session;
    const { purpose: Purpose } = this.form.getRawValue();
    const records: TrainingJoining = { IndxId, TrainerId, PgrmType, Purpose, PgrmCate: '1' };
    const answer = await this.unanswered.sendOnce(
      'joinedTraining',
      records,
      async (sent) => sameCode(sent.IndxId, IndxId) && this.hasJoined(session, otp),
      () => this.ulorService.OtpConnectByRcvr({ records }),
    );
    if (answer === SENT_BEFORE) this.alertService.warning(JOINED, 4000);
    else if (!this.alertService.outcome(answer)) return;
    this.form.reset();
    demandVenue(this.form, SCHOOL);
    this.found.set(undefined);
    await this.leadBack('/tabs/otp-dashboard');
  };

  private async hasJoined({ TrainingDate }: FoundTrainingSession, otp: string): Promise<boolean | undefined> {
    const answer = await this.ulorService.GetOtpHistoryByUsr(2, 1);
    return (
      answer &&
      rowsOf(answer).some((row) => sameCode(row.Otp, otp) && dayText(row.TrainingDate) === dayText(TrainingDate))
    );
  }
}
