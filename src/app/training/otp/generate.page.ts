import { Component, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import type { OpenTrainingSession, TrainingSessionSave, VenueSchool } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { isComplete } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { SessionLists } from './session-lists';
import {
  dayLine,
  enteredBefore,
  EnteredSession,
  isSent,
  openSession,
  OTHER,
  SCHOOL,
  sessionRecord,
  SESSIONS,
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
  private readonly turns = inject(SaveTurns);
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
  /** The session that is open already, as the server had it last. */
  private opened?: OpenTrainingSession;
  /** What got no answer: the server may have it by now. */
  private sent?: TrainingSessionSave;

  protected readonly saved = new SavedRecord(
    () => this.ulorService.GetTrainProgByTrnrId(),
    (answer) => this.fill(openSession(answer)),
  );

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
    this.opened = session;
    this.sent = undefined;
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
    await this.turns.take('trainingSession', () => this.send(entered, school ?? undefined));
  }

  /** No second session with a second code. */
  private async send(entered: EnteredSession, school: VenueSchool | undefined) {
    const stored = await this.ulorService.GetTrainProgByTrnrId();
    if (!stored) return this.alertService.refused(stored);
    const opened = openSession(stored);
    const hasArrived = opened && this.sent && isSent(opened, this.sent);
    if (!hasArrived && textIn(opened) !== textIn(this.opened)) {
      this.fill(opened);
      return this.alertService.overtaken();
    }
    this.opened = opened;
    const records = sessionRecord(entered, opened?.IndxId ?? '', school, this.session.schoolKey());
    this.sent = records;
    const answer = await this.ulorService.TrainingProgSave({ records });
    if (answer) this.sent = undefined;
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success(`Recieved OTP - ${answer['OTP']}`, TO_READ_OUT);
    this.fill(undefined);
    setTimeout(() => this.leadBack('/tabs/otp-dashboard'), 500);
  }
}

/** What the form shows of a session, to tell whether it has changed. */
const textIn = (session: OpenTrainingSession | undefined) =>
  session && JSON.stringify([session.IndxId, enteredBefore(session)]);
