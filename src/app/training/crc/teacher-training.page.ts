import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { FormGroup, NonNullableFormBuilder, Validators } from '@angular/forms';
import type { CrcMeetingRecord, CrcTrainingContent } from '../../core/api/training';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { isComplete, showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { CrcCardComponent } from './crc-card.component';
import { CrcFileComponent } from './crc-file.component';
import { CrcMediaUpload } from './crc-media.component';
import { CrcService } from './crc.service';
import { FacilitatorNominationCard } from './facilitators.component';
import { contentOf, hasModelLesson } from './meeting';
import { ModelLessonComponent } from './model-lesson.component';
import { ATTENDANCE_BY_CODE, CHALLENGES, DISCUSSION, lessonPlan } from './texts';
import { ThreeTextsComponent } from './three-texts.component';

const DASHBOARD = '/tabs/crc-dashboard';

interface Read {
  content?: CrcTrainingContent;
  /** Of the afternoon: what was recorded in the morning. */
  morning?: ResponseEnvelope<{ Sub: Code }[]>;
}

/** The day of a cluster meeting, card by card: the morning's record or, once that is there, the afternoon's. */
@Component({
  selector: 'app-teacher-training',
  imports: [
    UI,
    CrcCardComponent,
    CrcFileComponent,
    CrcMediaUpload,
    FacilitatorNominationCard,
    ModelLessonComponent,
    ThreeTextsComponent,
  ],
  templateUrl: './teacher-training.page.html',
  styleUrl: './crc.css',
})
export default class TeacherTrainingPage {
  private readonly crc = inject(CrcService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();
  private readonly isInView = inView();
  private readonly builder = inject(NonNullableFormBuilder);

  /** 1 for the morning, 2 for the afternoon. */
  readonly id = input<string>();
  /** The programme's name. */
  readonly training = input('');
  readonly trainingid = input<string>();

  protected readonly isMorning = computed(() => sameCode(this.id(), 1));
  protected readonly hasModelLesson = computed(() => hasModelLesson(this.trainingid()));
  protected readonly attendance = ATTENDANCE_BY_CODE;
  protected readonly discussion = DISCUSSION;
  protected readonly challenges = CHALLENGES;
  protected readonly lessonPlan = computed(() => lessonPlan(this.hasModelLesson()));

  protected readonly form = this.texts('StudQues');
  protected readonly afternoonForm = this.builder.group({
    ...this.texts('TchQues').controls,
    ...this.texts('Kc').controls,
    Nominee1: ['', Validators.required],
    Nominee2: ['', Validators.required],
    Image: '',
    Video: '',
  });
  private readonly facilitators = viewChild(FacilitatorNominationCard);
  private readonly topic = viewChild<ElementRef<HTMLElement>>('topic');

  protected readonly content = signal<CrcTrainingContent | undefined>(undefined);
  /** Chosen in the morning; the afternoon goes on with it. */
  protected readonly subjectId = signal<Code>('');
  protected readonly subject = computed(() =>
    this.content()?.subjects?.find(({ subject_id }) => sameCode(subject_id, this.subjectId())),
  );
  protected readonly subjects = computed(() =>
    (this.content()?.subjects ?? []).map(({ subject_id, subject_name }) => ({
      value: subject_id,
      label: subject_name,
    })),
  );

  protected readonly read = new SavedRecord<void, Read>(
    async () => {
      const file = await this.crc.getJson();
      const content = file && contentOf(file, this.trainingid(), this.id());
      if (!content || this.isMorning()) return file && { content };
      const morning = await this.crc.getCrc(this.trainingid(), 1);
      return morning && { content, morning };
    },
    ({ content, morning }) => this.take(content, morning),
  );

  protected readonly isUnsaved = () => this.form.dirty || this.afternoonForm.dirty;

  readonly ionViewWillEnter = onOpened(
    () => [this.trainingid(), this.id()],
    () => {
      this.reset();
      return this.read.read();
    },
  );

  private reset() {
    this.form.reset();
    this.afternoonForm.reset();
    this.content.set(undefined);
    this.subjectId.set('');
  }

  private texts(name: string): FormGroup {
    const texts = [1, 2, 3].map((n) => [name + n, ['', Validators.required]]);
    return this.builder.group(Object.fromEntries(texts));
  }

  private async take(content: CrcTrainingContent | undefined, morning: Read['morning']) {
    const subject = rowsOf(morning)[0]?.Sub;
    if (morning && subject === undefined) {
      if (!this.isInView()) return;
      this.alertService.error('Only If You Complete The Morning Session, You Will Be Able To Submit Evening Sessions');
      await this.leadBack(DASHBOARD);
      return;
    }
    this.content.set(content);
    if (morning) this.subjectId.set(subject);
  }

  /** What comes with the choice may lie below the screen. */
  protected onSelect(subject: Code) {
    this.subjectId.set(subject);
    setTimeout(() => this.topic()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));
  }

  protected readonly onSave = async () => {
    const form = this.isMorning() ? this.form : this.afternoonForm;
    if (!isComplete(form, this.alertService)) return;
    const { subject_id, topic } = this.subject()!;
    if (this.isMorning()) return this.finalSave({ Session: '1', Subj: subject_id, Topic1: topic, ...this.form.value });
    const entered = this.afternoonForm.getRawValue();
    if (!entered.Image && !entered.Video) {
      this.alertService.error('Please Upload Image or Video');
      showFirstGap();
      return;
    }
    if (!this.facilitators()!.isPair()) return;
    return this.finalSave({ Session: '2', Subj: subject_id, Topic2: topic, ...entered });
  };

  private async finalSave(record: Partial<CrcMeetingRecord>) {
    const answer = await this.crc.saveCrc({ TrainId: this.trainingid(), ...record });
    if (!this.alertService.outcome(answer)) return;
    await this.leadBack(DASHBOARD);
    this.reset();
  }
}
