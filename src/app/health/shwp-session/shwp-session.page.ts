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
import { DURATION, healthTopic, isSaved, objectionTo, presentStudent, timeFormat } from './sessions';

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

/** Where teachers log the health and wellness sessions that they have held with a class, and see those of before. */
@Component({
  selector: 'app-shwp-session',
  imports: [UI],
  templateUrl: './shwp-session.page.html',
  styleUrl: './shwp-session.page.css',
})
export default class ShwpSessionPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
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
  protected readonly fromCamera = this.photo;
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
  protected readonly roster = new SavedRecord(
    () => this.ulorService.requestDataFromMultipleSources(this.session.schoolKey()),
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
      const index = { ...MARKS, school: this.session.schoolKey() };
      return (await this.attendanceStore.marks(params.classId, params.day, index)) ?? 'unreached';
    },
  });
  protected readonly isUnreached = computed(() => this.attendance.value() === 'unreached');
  protected readonly counts = computed(() => {
    const marks = this.attendance.value();
    const { class: classId, section } = this.entered();
    return presentStudent(Array.isArray(marks) ? marks : [], { udise: this.session.udise_code(), classId, section });
  });
  protected readonly showsCounts = computed(() => this.day() && this.entered().section);
  protected readonly wasRefused = signal(false);

  private readonly saved = signal<SavedWellnessSession[]>([]);
  protected readonly sessions = new SavedRecord(
    () => this.ulorService.GetHealthwellness(Number(this.session.ulor_username())),
    (answer) => this.take(answer),
  );
  protected readonly isList = signal(false);
  protected readonly cards = computed(() =>
    this.saved().flatMap((row) => {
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
      void this.roster.read();
      void this.sessions.read();
    },
  );

  private take(answer: ResponseEnvelope<SavedWellnessSession[]>) {
    if (answer.dataStatus) this.saved.set(rowsOf(answer));
  }

  protected readonly onShow = () => {
    if (this.saved().length) this.isList.update((isList) => !isList);
    else this.alertService.warning('No data found');
  };

  protected viewPic(row: SavedWellnessSession) {
    return this.uploadService.openStored(row.docUpload, 'Error in getting image file');
  }

  protected readonly onSubmit = async () => {
    const counts = this.counts();
    const isComplete = this.form.valid && counts.Total > 0;
    this.form.markAllAsTouched();
    this.wasRefused.set(!isComplete);
    if (!isComplete) {
      this.alertService.warning('Form is invalid');
      setTimeout(showFirstGap); // once the counts are marked
      return;
    }

    const { conDate, theme, class: classId, section, duration, fileUploaded } = this.form.getRawValue();
    const entered = { conDate, theme, Class: String(classId), Section: section, duration };
    const SchlId = this.session.schoolKey();
    const techId = this.session.ulor_username();
    const records = { indexId: '', SchlId, techId, ...entered, ...counts, docUpload: fileUploaded, isactive: 1 };
    await this.sessions.save(async () => {
      const answer = await this.unanswered.sendOnce(
        SESSION,
        { ...entered, docUpload: fileUploaded },
        async (sent) => {
          const own = await this.ownSessions();
          return own && isSaved(sent, own);
        },
        async () => {
          const own = await this.ownSessions();
          const message = own && objectionTo(entered, own);
          return own && (message ? { dataStatus: false, message } : this.ulorService.HealthWellnessCUD({ records }));
        },
      );
      if (answer === SENT_BEFORE && isSaved(entered, this.saved())) {
        this.alertService.warning(FIRST_COUNTS, 6000);
        this.form.reset();
        return true;
      }
      if (answer && !answer.dataStatus) {
        this.alertService.warning(answer.message || 'Unable to save');
        return false;
      }
      if (!this.alertService.outcome(answer)) return false;
      this.form.reset();
      return true;
    });
  };

  /** As they are right before a save: another phone may have logged some. */
  private async ownSessions(): Promise<SavedWellnessSession[] | undefined> {
    const stored = await this.sessions.stored();
    if (stored) this.take(stored);
    return stored && this.saved().filter((row) => sameCode(row.techId, this.session.ulor_username()));
  }
}

const optionsOf = (values: readonly (string | number)[]) => values.map((value) => ({ value, label: String(value) }));
