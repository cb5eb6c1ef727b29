import { Component, computed, inject, resource, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import type { SavedWellnessSession } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { FIRST_COUNTS, SENT_BEFORE, UnansweredService } from '../../core/http/unanswered.service';
import { AttendanceStoreService, MarkIndex } from '../../core/school/attendance-store.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { FileRule } from '../../core/ui/file-rule';
import { inSteps } from '../../core/ui/in-steps';
import { keepListPlace } from '../../core/ui/list-place';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { DURATION, healthTopic, isAmong, objectionTo, PlannedSession, presentStudent, timeFormat } from './sessions';

const MB = 1024 * 1024;
/** What `UnansweredService` remembers. */
const SESSION = 'wellnessSession';

/** Unlike the store's other indexes this one knows the pupils' gender. */
const MARKS: MarkIndex = {
  endpoint: 'saveAttendanceDetails',
  query: 'queryEATTENDANCENEW_v2Byattendancedetailsidx_v1',
  fields:
    'ATT_EPK ATT_ESK ATT_EPK1 Type UniqueID FNAN CLASS EDate EUser LAT LOG PRST_ABST Reason SECTION UDISE_CODE ' +
    'MarkedTime Name Phone_Number Disability remarks teacher_type gender',
  first: 1000,
};

/** What the user enters, with the photo's key. */
type EnteredSession = PlannedSession & { docUpload: string };
type PresentPupils = ReturnType<typeof presentStudent>;

/** Where teachers log the health and wellness sessions that they have held with a class, and see those of before. */
@Component({
  selector: 'app-shwp-session',
  imports: [UI],
  templateUrl: './shwp-session.page.html',
  styleUrl: './shwp-session.page.css',
})
export default class ShwpSessionPage {
  private readonly ulorService = inject(UlorService);
  private readonly userSession = inject(UserSessionService);
  private readonly attendanceStore = inject(AttendanceStoreService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);

  protected readonly form = inject(NonNullableFormBuilder).group({
    conDate: ['', Validators.required],
    theme: ['', Validators.required],
    class: [undefined as Code, Validators.required],
    section: ['', Validators.required],
    duration: ['', [Validators.required, Validators.pattern(DURATION)]],
    fileUploaded: ['', Validators.required],
  });
  private readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  private readonly day = computed(() => this.entered().conDate);
  private readonly classId = computed(() => this.entered().class);

  protected readonly healthTopic = healthTopic;
  private readonly photo: FileRule = {
    limit: 5 * MB,
    wrongType: 'Only jpg,jpeg and png format allowed',
    mild: 'type',
  };
  protected readonly fromCamera = { ...this.photo, size: { width: 900, height: 600, quality: 100 } };
  protected readonly fromGallery = {
    ...this.photo,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 5MB',
  };

  /** Asked for anew each time: the page may stay open over night. */
  protected get lastDay() {
    return new Date().toISOString().slice(0, 10);
  }

  protected get firstDay() {
    return `${this.lastDay.slice(0, 4)}-01-01`;
  }

  /** The school's class sections. Undefined until they have arrived. */
  protected readonly classList = signal<Row[] | undefined>(undefined);
  protected readonly classFile = new SavedRecord(
    () => this.ulorService.requestDataFromMultipleSources(this.userSession.schoolKey()),
    (files) => this.classList.set(rowsWithin(files[1]['classlist'])),
  );
  protected readonly classes = computed(() => {
    const ids = new Set(this.classList()?.map((row) => Number(row['class_id'])));
    return this.classList() && optionsOf([...ids].filter((id) => id <= 12).sort((a, b) => a - b));
  });
  protected readonly sections = computed(() => {
    const rows = (this.classList() ?? []).filter((row) => sameCode(row['class_id'], this.classId()));
    return optionsOf([...new Set(rows.map((row) => String(row['section'])))].sort());
  });

  /** The marks of the chosen class and day. */
  protected readonly attendance = resource({
    params: () => (this.day() && this.classId() ? { day: this.day()!, classId: this.classId() } : undefined),
    loader: async ({ params }) => {
      const index = { ...MARKS, school: this.userSession.schoolKey() };
      return (await this.attendanceStore.marks(params.classId, params.day, index)) ?? 'unreached';
    },
  });
  protected readonly isUnreached = computed(() => this.attendance.value() === 'unreached');
  protected readonly counts = computed(() => {
    const marks = this.attendance.value();
    const { class: classId, section } = this.entered();
    return presentStudent(Array.isArray(marks) ? marks : [], {
      udise: this.userSession.udise_code(),
      classId,
      section,
    });
  });
  protected readonly showsCounts = computed(() => this.day() && this.entered().section);
  protected readonly wasIncomplete = signal(false);

  /** Those that were logged before. */
  private readonly sessions = signal<SavedWellnessSession[]>([]);
  protected readonly sessionList = new SavedRecord(
    () => this.ulorService.GetHealthwellness(Number(this.userSession.ulor_username())),
    (answer) => this.take(answer),
  );
  protected readonly isList = signal(false);
  protected readonly cards = computed(() =>
    this.sessions().flatMap((row) => {
      const topic = healthTopic.find(({ value }) => sameCode(value, row.theme));
      return topic ? { row, topic: topic.label } : [];
    }),
  );
  protected readonly shownCards = inSteps(this.cards, this.isList);

  constructor() {
    onLateSave(() => this.ownSessions());
    keepListPlace(() => !this.isList() && 'form');
    const { duration } = this.form.controls;
    duration.valueChanges.subscribe((typed) => {
      const time = timeFormat(typed);
      if (time !== typed) duration.setValue(time);
    });
  }

  protected readonly isUnsaved = () => this.form.dirty;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      void this.classFile.read();
      void this.sessionList.read();
    },
  );

  private take(answer: ResponseEnvelope<SavedWellnessSession[]>) {
    if (answer.dataStatus) this.sessions.set(rowsOf(answer));
  }

  protected readonly onShow = () => {
    if (this.sessions().length) this.isList.update((isList) => !isList);
    else this.alertService.warning('No data found');
  };

  protected viewPic(row: SavedWellnessSession) {
    return this.uploadService.openStored(row.docUpload, 'Error in getting image file');
  }

  protected readonly onSubmit = async () => {
    const counts = this.counts();
    const isComplete = this.form.valid && counts.Total > 0;
    this.form.markAllAsTouched();
    this.wasIncomplete.set(!isComplete);
    if (!isComplete) {
      this.alertService.warning('Form is invalid');
      setTimeout(showFirstGap); // once the counts are marked
      return;
    }

    const { conDate, theme, class: classId, section: Section, duration, fileUploaded } = this.form.getRawValue();
    const entered = { conDate, theme, Class: String(classId), Section, duration, docUpload: fileUploaded };
    await this.sessionList.save(() => this.log(entered, counts));
  };

  /** Tells whether the server has the session now. The form is free for the next one then. */
  private async log(entered: EnteredSession, counts: PresentPupils): Promise<boolean> {
    const answer = await this.unanswered.sendOnce(
      SESSION,
      entered,
      (sent) => this.hasArrived(sent),
      () => this.send(entered, counts),
    );
    // What had arrived is this very session, before its duration or photo was corrected.
    const wasCorrected = answer === SENT_BEFORE && isAmong(entered, this.sessions());
    if (wasCorrected) {
      this.alertService.warning(FIRST_COUNTS, 6000);
    } else if (answer && !answer.dataStatus) {
      this.alertService.warning(answer.message || 'Unable to save');
      return false;
    } else if (!this.alertService.outcome(answer)) {
      return false;
    }
    this.form.reset();
    return true;
  }

  private async hasArrived(sent: EnteredSession): Promise<boolean | undefined> {
    const own = await this.ownSessions();
    return own && isAmong(sent, own);
  }

  private async send({ docUpload, ...planned }: EnteredSession, counts: PresentPupils) {
    const own = await this.ownSessions();
    if (!own) return undefined;
    const message = objectionTo(planned, own);
    if (message) return { dataStatus: false, message };
    const SchlId = this.userSession.schoolKey();
    const techId = this.userSession.ulor_username();
    const records = { indexId: '', SchlId, techId, ...planned, ...counts, docUpload, isactive: 1 };
    return this.ulorService.HealthWellnessCUD({ records });
  }

  /** As they are right before a save: another phone may have logged some. */
  private async ownSessions(): Promise<SavedWellnessSession[] | undefined> {
    const stored = await this.sessionList.stored();
    if (stored) this.take(stored);
    return stored && this.sessions().filter((row) => sameCode(row.techId, this.userSession.ulor_username()));
  }
}

const optionsOf = (values: readonly (string | number)[]) => values.map((value) => ({ value, label: String(value) }));
