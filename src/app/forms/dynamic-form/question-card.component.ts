import { Component, computed, inject, input, signal } from '@angular/core';
import type { FormQuestion } from '../../core/api/forms';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { rowsWithin, sameCode } from '../../core/http/envelope';
import { AppEnvironment } from '../../core/settings/app-environment';
import { digitKeys } from '../../core/ui/digits';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';
import { FormLanguage } from '../record/language.component';
import { dateLimits, fileRule, isRequired, isVerdict, isVerified, messagesOf } from './question-rules';
import { SectionForm } from './section-form';

/** For how long (s) a file may be sent or read. */
const EXPIRY = 1800;

/** A question with its answer, or with the answer that somebody is to verify. */
@Component({
  selector: 'app-question-card',
  imports: [UI],
  templateUrl: './question-card.component.html',
  styleUrl: './question-card.component.css',
})
export class QuestionCardComponent {
  private readonly uploadService = inject(UploadService);
  private readonly environment = inject(AppEnvironment);
  private readonly alertService = inject(AlertService);
  private readonly viewer = inject(ViewerService);
  protected readonly language = inject(FormLanguage);

  readonly question = input.required<FormQuestion>();
  readonly form = input.required<SectionForm>();

  protected readonly type = computed(() => this.question().question_type);
  protected readonly control = computed(() => this.form().answers.controls[this.question().id]);
  protected readonly isMissing = computed(() => this.form().missing().has(this.question().id));
  protected readonly isVerified = computed(() => isVerified(this.question()));
  protected readonly isRequired = computed(() => isRequired(this.question()));
  protected readonly messages = computed(() => messagesOf(this.question()));
  protected readonly limits = computed(() => dateLimits(this.question()));
  protected readonly rule = computed(() => fileRule(this.question()));
  protected readonly options = computed(() =>
    rowsWithin(this.question().options).map(({ id, value }) => ({ label: value, value: id })),
  );
  protected readonly yesNo = [
    { label: 'Yes', value: '1' },
    { label: 'No', value: '2' },
  ];
  protected readonly digitKeys = digitKeys;

  /** The key of a verified document, whose place the verdict takes. */
  private document?: string;
  private readonly isSeen = signal(false);

  /** A document can be judged once it was opened; a verdict can always be changed. */
  protected takesVerdict() {
    return this.type() !== 'file' || this.isSeen() || isVerdict(this.question(), this.control().value);
  }

  /** The answer that is to be verified, in words. */
  protected answer(): string {
    const answer = String(this.control().value ?? '');
    return this.options().find(({ value }) => sameCode(value, answer))?.label ?? answer;
  }

  protected readonly send = (file: File) =>
    this.uploadService.upload(file, { bucket: this.environment.uploadsBucket, expiry: EXPIRY });

  protected readonly open = (key: string, name = key) =>
    this.uploadService.openStored(key, undefined, name, (address, type) => this.viewer.file(address, type));

  protected async viewToVerify() {
    const answer = this.control().value as string | null;
    if (!isVerdict(this.question(), answer)) this.document = answer ?? undefined;
    const key = this.document ?? answer;
    if (!key) this.alertService.alert('File Not Uploaded');
    else if (!(await this.open(key))) return;
    this.isSeen.set(true);
  }
}
