import { formatDate } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { SessionAnswer, SessionAttendance, SessionCounts, SessionLearner } from '../../../core/api/literacy';
import { EnrollmentService } from '../../../core/api/enrollment.service';
import { PositionService, Position } from '../../../core/device/position.service';
import { serialNumber } from '../../../core/device/serial-number';
import { AlertService } from '../../../core/feedback/alert.service';
import { EditedRecord } from '../../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsWithin, sameCode } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { KeyValueStoreService } from '../../../core/storage/key-value-store.service';
import { today } from '../../../core/ui/day';
import { showFirstGap } from '../../../core/ui/first-gap';
import { onOpened } from '../../../core/ui/on-opened';
import { UI } from '../../../core/ui/ui';
import { Present, RollComponent } from '../../common/roll.component';
import { countsOf, decidedIn, sessionIn } from './session-attendance';

const CLOSED = 1;

/** A volunteer teacher marks who came to one session of the day, the teacher included. */
@Component({
  selector: 'app-leranerattendance',
  imports: [UI, RollComponent],
  templateUrl: './leranerattendance.page.html',
  styleUrl: './leranerattendance.page.css',
})
export default class LeranerattendancePage {
  private readonly service = inject(EnrollmentService);
  private readonly environment = inject(AppEnvironment);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly positionService = inject(PositionService);
  private readonly alertService = inject(AlertService);

  protected readonly sessions = ['Morning', 'Afternoon', 'Evening'].map((label, index) => ({
    label,
    value: String(index + 1),
  }));
  protected readonly chosen = new FormControl<Code>('', Validators.required);
  /** The first learner's row, which says whose centre it is, and the counts as they were saved. */
  protected readonly centre = signal<SessionLearner | undefined>(undefined);
  protected readonly counts = signal<SessionCounts>({ Status: '' });
  protected readonly learners = signal<readonly Present[]>([]);
  protected readonly volunteer = signal<readonly Present[]>([]);
  private readonly isMarked = signal(false);
  /** The marks are of this day. */
  protected readonly day = signal(today());
  private login: Row = {};
  private version?: Code;
  private position?: Position;

  protected readonly attendance = new EditedRecord<void, ResponseEnvelope<SessionAnswer>>({
    name: () => `literacy-session/${this.day()}`,
    ask: async () => {
      const answer = await this.ask();
      // Yesterday's marks don't stay for a new day that the server tells nothing of.
      return answer?.result || this.day() === today() ? answer : undefined;
    },
    value: ({ result }) => decidedIn(sessionIn(result)),
    isFinal: (answer) => isClosed(countsIn(answer)),
    overtaken: 'Already Data Saved',
    show: ({ result }) => this.show(result),
  });

  protected readonly isUnsaved = () => this.attendance.isEditable() && (this.isMarked() || this.chosen.dirty);
  readonly ionViewWillEnter = onOpened(
    () => today(),
    () => {
      this.askDevice();
      return this.attendance.read();
    },
  );

  private show(answer: SessionAnswer | undefined) {
    const [centre] = rowsWithin(answer?.Volunteer_data);
    const [counts] = rowsWithin(answer?.Attentance_data);
    if (!centre || !counts) return;
    this.day.set(today());
    const { batch, learners, isVolunteerPresent } = sessionIn(answer);
    this.isMarked.set(false);
    this.centre.set(centre);
    this.counts.set(counts);
    this.chosen.reset({ value: batch ?? '', disabled: isClosed(counts) });
    this.learners.set(learners);
    const { VolunteerName: name, VolunteerGender: gender, VolunteerMobil: phone } = centre;
    this.volunteer.set([{ key: 0, name, gender, phone, isPresent: isVolunteerPresent }]);
  }

  /** What is open to be marked, else what was saved. */
  private async ask(): Promise<ResponseEnvelope<SessionAnswer> | undefined> {
    this.login = await this.storedLogin();
    const { ulor_user_id, ulor_username, ulor_usertype } = this.login;
    const open = complete(await this.service.getStudent(ulor_user_id, ulor_usertype));
    if (!open?.result || sameCode(countsIn(open)?.Status, 0)) return open;
    return complete(await this.service.getVolunteer(ulor_user_id, ulor_username, ulor_usertype));
  }

  /** The session has the same fields. */
  private async storedLogin(): Promise<Row> {
    const { ulor_user_id, ulor_username, ulor_usertype } = this.session;
    const session = {
      ulor_user_id: ulor_user_id(),
      ulor_username: ulor_username(),
      ulor_usertype: ulor_usertype(),
    };
    return (await this.store.getData<Row>(this.environment.loginKey)) ?? session;
  }

  /** Where it is, and which version the server reports. */
  private askDevice() {
    void this.getLatLong();
    void this.appVersion();
  }

  private async getLatLong() {
    this.position = (await this.positionService.current({ isExtra: true, isPrecise: false })) ?? this.position;
  }

  private async appVersion() {
    const answer = await this.service.get(`${this.environment.teachattendUrl}/app_info`);
    if (sameCode(answer?.dataStatus, 1)) this.version = answer?.records?.version;
  }

  protected isOpen = () => !!this.learners().length && !isClosed(this.counts());

  protected statusChange(list: typeof this.learners, person: Present) {
    this.isMarked.set(true);
    list.update((people) =>
      people.map((other) => (other === person ? { ...person, isPresent: !person.isPresent } : other)),
    );
  }

  protected readonly onSave = async () => {
    if (this.chosen.invalid) {
      this.chosen.markAsTouched();
      showFirstGap();
      return this.alertService.error('Please Fill Session');
    }
    if (this.day() !== today()) {
      this.alertService.warning('A new day has begun. Please mark the attendance again.');
      return this.attendance.read();
    }
    const learners = this.learners();
    const [{ isPresent: isVolunteerPresent }] = this.volunteer();
    const entered = decidedIn({ batch: this.chosen.value, learners, isVolunteerPresent });
    const isSaved = await this.attendance.save(() => this.attendance.replace(entered, () => this.send(this.record())));
    if (isSaved) this.askDevice();
  };

  private async send(records: SessionAttendance): Promise<boolean> {
    return this.alertService.outcome(await this.service.saveVolunteerAttendance({ records }));
  }

  private record(): SessionAttendance {
    return {
      SchoolId: this.centre()!.SchoolId,
      Batch: this.chosen.value,
      AttendDate: formatDate(new Date(), 'yyyy-MM-dd h:mm:ss a', 'en-US'),
      ...countsOf(this.learners()),
      VolunteerAttendance: Number(this.volunteer()[0].isPresent),
      Version: this.version,
      Latitude: this.position?.latitude,
      Longitude: this.position?.longitude,
      DeviceId: serialNumber(),
      ULORUsername: this.login['ulor_username'],
      ULORUserType: this.login['ulor_usertype'],
    };
  }
}

const countsIn = ({ result }: ResponseEnvelope<SessionAnswer>) => rowsWithin(result?.Attentance_data)[0];
const isClosed = (counts: SessionCounts | undefined) => sameCode(counts?.Status, CLOSED);

/** An answer without learners or counts has nothing. */
function complete(answer: ResponseEnvelope<SessionAnswer> | undefined) {
  const isComplete = answer && countsIn(answer) && rowsWithin(answer.result?.Volunteer_data).length;
  return answer && (isComplete ? answer : { ...answer, result: undefined });
}
