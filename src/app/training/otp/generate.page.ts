import { Component, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import type { OpenTrainingSession } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { isComplete } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { SessionLists } from './session-lists';
import {
  contentOf,
  dayLine,
  enteredBefore,
  OTHER,
  SCHOOL,
  sessionRecord,
  SESSIONS,
  sessionsIn,
  textOf,
  TRAINERS_PURPOSES,
} from './sessions';
import { demandVenue, SHORT_CODE, VenueComponent } from './venue.component';

/** Long enough to write the code down, or to read it out. */
const TO_READ_OUT = 10_000;

/** Where a trainer opens a session, or corrects the one that is open, and gets its one-time code. */
@Component({
  selector: 'app-generate',
  imports: [UI, VenueComponent],
  templateUrl: './generate.page.html',
})
export default class GeneratePage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();

  protected readonly form = inject(NonNullableFormBuilder).group({
    name: ['', Validators.required],
    program: ['', Validators.required],
    session: ['', Validators.required],
    purpose: ['', Validators.required],
    start_time: ['', Validators.required],
    end_time: [{ value: '', disabled: true }, Validators.required],
    venue: [SCHOOL, Validators.required],
    udisecode: ['', Validators.required],
    district: [''],
    location: [''],
  });
  protected readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  private readonly venue = viewChild.required(VenueComponent);

  protected readonly sessions = SESSIONS;
  protected readonly purposes = TRAINERS_PURPOSES;
  protected readonly lists = new SessionLists();
  protected readonly day = signal(today());
  protected readonly dayLine = dayLine;
  /** Of an empty field: nothing until a submit was refused. */
  protected readonly missing = signal('');

  /** The session that is open already. */
  protected readonly saved = new EditedRecord<void, ResponseEnvelope<OpenTrainingSession[]>>({
    name: () => 'trainingSession',
    ask: async () => {
      const answer = await this.ulorService.GetTrainProgByTrnrId();
      return answer && { ...answer, result: sessionsIn(answer) };
    },
    value: ({ result: [session] = [] }) => session && contentOf(enteredBefore(session)),
    show: ({ result: [session] = [] }) => this.fill(session),
    mayRenew: () => this.alertService.confirm('Generate OTP', "Your open session can't be found. Make a new one?"),
  });

  protected readonly isUnsaved = () => this.form.dirty;

  private readonly enter = onOpened(
    () => undefined,
    () => {
      this.lists.read();
      return this.saved.read();
    },
  );

  ionViewWillEnter() {
    this.day.set(today());
    this.enter();
  }

  private fill(session: OpenTrainingSession | undefined) {
    this.missing.set('');
    this.form.reset({ name: textOf(this.session.teacher_name()) });
    if (session) this.form.patchValue(enteredBefore(session));
    demandVenue(this.form, this.form.value.venue!);
    this.followStart();
  }

  protected followStart() {
    const { start_time, end_time } = this.form.controls;
    if (start_time.value) end_time.enable();
    else end_time.disable();
  }

  protected readonly presentAlertConfirmExit = async () => {
    const binding = 'Details of the program cannot be changed after generating OTP. Do you wish to continue?';
    if (await this.alertService.confirm('Generate OTP', binding, 'Submit')) await this.onSave();
  };

  private async onSave() {
    this.missing.set(this.form.invalid ? 'Field is Required' : '');
    if (!isComplete(this.form, this.alertService, 'Please Enter Valid Data')) return;
    const entered = this.form.getRawValue();
    const isElsewhere = entered.venue === OTHER;
    if (!isElsewhere && entered.udisecode.length < 11) return this.alertService.error(SHORT_CODE);
    const school = isElsewhere ? undefined : await this.venue().found();
    if (!isElsewhere && !school) return;
    await this.saved.replace(contentOf(entered), async ({ result: [session] = [] }) => {
      const index = session?.IndxId ?? '';
      const records = sessionRecord(entered, index, school ?? undefined, this.session.schoolKey());
      const answer = await this.ulorService.TrainingProgSave({ records });
      if (answer?.dataStatus) this.showCode(answer['OTP']);
      else this.alertService.refused(answer);
      return !!answer?.dataStatus;
    });
  }

  private showCode(code: Code) {
    this.alertService.success(`Recieved OTP - ${code}`, TO_READ_OUT);
    this.fill(undefined);
    setTimeout(() => this.leadBack('/tabs/otp-dashboard'), 500);
  }
}
