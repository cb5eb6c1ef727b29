import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import type { TraineeAttendance, TrainerSession } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { digitKeys } from '../../core/ui/digits';
import { isComplete } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { StoredFilesService } from '../stored-files.service';
import { todayAt } from '../times';
import { isEarlier, isSameSession, PARTICIPANT, TRAINER, TYPES_FILE } from './attendance';

const { required, pattern, maxLength } = Validators;

/** What each role must fill in. */
const RULES = {
  [TRAINER]: {
    training_type: [required],
    udise: [required, pattern(/^\d*$/), maxLength(11)],
    starttime: [required],
    endtime: [required],
  },
  [PARTICIPANT]: { randomcode: [required, pattern(/^\d*$/), maxLength(6)] },
};

/** A trainer records the session and gets its code; a participant records with that code who was there. */
@Component({
  selector: 'app-training-attendance',
  imports: [UI],
  templateUrl: './training-attendance.page.html',
})
export default class TrainingAttendancePage {
  private readonly ulorService = inject(UlorService);
  private readonly unanswered = inject(UnansweredService);
  private readonly files = inject(StoredFilesService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly leadBack = leadBack();
  private readonly user = inject(UserSessionService).ulor_username();

  protected readonly form = inject(NonNullableFormBuilder).group({
    training_id: '',
    training_type: '',
    udise: '',
    starttime: '',
    endtime: '',
    randomcode: '',
  });
  private readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly role = () => this.entered().training_id;
  protected readonly roles = [
    { value: TRAINER, label: 'I am a Trainer / Facilitator' },
    { value: PARTICIPANT, label: 'I am attending a Training' },
  ];
  protected readonly TRAINER = TRAINER;
  protected readonly digitKeys = digitKeys;
  /** Other characters than digits are refused without a word below the field. */
  protected readonly message = { required: 'Field is required', pattern: '', maxlength: '' };

  protected readonly day = signal(today());
  protected readonly dayText = dayText;
  protected readonly types = signal<readonly PickerOption[]>([]);
  /** What is known stays while it is read again. */
  protected readonly list = new SavedRecord<void, Row>(
    () => this.files.getJson(TYPES_FILE),
    ({ result }) =>
      this.types.set(rowsWithin(result).map(({ IndexId, TranNme }) => ({ value: String(IndexId), label: TranNme }))),
  );

  /** What is entered has been sent as a session, with or without an answer. */
  private wasSent = false;

  /** The role alone is no work. */
  protected readonly isUnsaved = () =>
    Object.entries(this.form.controls).some(([name, { dirty }]) => dirty && name !== 'training_id');

  ionViewWillEnter() {
    this.day.set(today());
    return this.list.read();
  }

  protected onTrainertype(role: string) {
    this.wasSent = false;
    for (const [owner, fields] of Object.entries(RULES)) {
      for (const [name, rules] of Object.entries(fields)) {
        const control = this.form.get(name)!;
        control.setValidators(owner === role ? rules : null);
        control.reset();
      }
    }
  }

  protected readonly onSave = async () => {
    if (!isComplete(this.form, this.alertService)) return;
    const answer = this.role() === TRAINER ? await this.saveSession() : await this.saveParticipant();
    if (answer === 'refused' || !this.alertService.outcome(answer)) return;
    this.form.reset();
    this.wasSent = false;
    await this.leadBack('/tabs/dashboard');
  };

  private async saveSession(): Promise<ResponseEnvelope | undefined | 'refused'> {
    const { training_type, udise, starttime, endtime } = this.form.getRawValue();
    if (!isEarlier(starttime, endtime)) {
      this.alertService.error('Training start time should be smaller than training end time!');
      return 'refused';
    }
    const school = await this.ulorService.getSchoolInfo(udise);
    if (!school) return undefined;
    if (!rowsOf(school)[0]?.['SclId']) {
      this.alertService.error('Invalid UDISE code of training location');
      return 'refused';
    }
    const records: TrainerSession = {
      IndexId: '',
      TraineId: this.user,
      TrainiDate: today(),
      TrainiVenue: udise,
      TrainiType: training_type,
      TrainiBatch: '1',
      TrainiStartTime: todayAt(starttime),
      TrainiEndTime: todayAt(endtime),
      TrainiCode: '',
    };
    const post = (more: Partial<TrainerSession> = {}) => {
      this.wasSent = true;
      return this.ulorService.saveTrainerAttendance({ records: { ...records, ...more } });
    };
    // No second session with a second code. But what is entered in a fresh form is another session.
    const correct = ({ IndexId, TrainiCode }: TrainerSession) => post({ IndexId, TrainiCode });
    return this.unanswered.add('trainerAttendance', records, {
      rows: async () => {
        const answer = await this.ulorService.getTrainnerData(this.user, today());
        return answer && rowsOf(answer);
      },
      id: 'IndexId',
      isSent: isSameSession,
      post,
      correct: this.wasSent ? correct : undefined,
    });
  }

  private saveParticipant() {
    const { randomcode: TrainingCode } = this.form.getRawValue();
    const records: TraineeAttendance = { IndexId: '', TchId: this.user, TrainingCode };
    return this.unanswered.sendOnce(
      'traineeAttendance',
      records,
      async (sent) => {
        const answer = await this.ulorService.getTrainingData(this.user);
        const isToday = (day: string) => dayText(day, 'yyyy-MM-dd') === today();
        return (
          answer && rowsOf(answer).some((row) => sameCode(row.TrainiCode, sent.TrainingCode) && isToday(row.TrainiDate))
        );
      },
      () => this.ulorService.saveTraineeAttendance({ records }),
    );
  }

  protected onSavedData() {
    return this.nav.navigateForward(['/tabs/saveddata'], { queryParams: { page: this.role() === TRAINER ? 1 : 2 } });
  }
}
