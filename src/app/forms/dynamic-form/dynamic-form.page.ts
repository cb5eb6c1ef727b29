import { Component, inject, input, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { AppEnvironment } from '../../core/settings/app-environment';
import { digitKeys } from '../../core/ui/digits';
import { PageComponent } from '../../core/ui/page.component';
import { Transfers } from '../../core/ui/transfers';
import { UI } from '../../core/ui/ui';
import { applies } from '../record/applies';
import { DynamicFormService, FormDefinition } from '../record/dynamic-form.service';
import { FormLanguage, FormLanguageComponent } from '../record/language.component';
import { OpenRecordService } from '../record/open-record.service';
import { dateLimits, fileRule, isRequired, isVerified, messagesOf } from './question-rules';
import { SectionForm } from './section-form';

/** For how long (s) a file may be sent or read. */
const EXPIRY = 1800;

/** One section of a form that the server defines. Its answers stay on the device until the whole form is sent. */
@Component({
  selector: 'app-dynamic-form',
  imports: [UI, FormLanguageComponent],
  templateUrl: './dynamic-form.page.html',
  styleUrl: './dynamic-form.page.css',
})
export default class DynamicFormPage {
  private readonly dynamicFromService = inject(DynamicFormService);
  private readonly openRecord = inject(OpenRecordService);
  private readonly uploadService = inject(UploadService);
  private readonly environment = inject(AppEnvironment);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly navigate = inject(NavigateService);
  protected readonly language = inject(FormLanguage);

  private readonly transfers = viewChild(PageComponent, { read: Transfers });

  readonly secId = input<string>('');

  private key: Code;
  /** The record and its section, as they were when the page was opened. */
  private opened?: string;
  /** Of the record, such as a school. */
  protected readonly name = signal<Code>(undefined);
  protected readonly section = signal<Row | undefined>(undefined);
  protected readonly cwsn = signal<SectionForm | undefined>(undefined);
  /** Verified documents that were opened: only then can they be judged. */
  protected readonly seen = signal<readonly string[]>([]);

  protected readonly yesNo = [
    { label: 'Yes', value: '1' },
    { label: 'No', value: '2' },
  ];
  protected readonly isVerified = isVerified;
  protected readonly isRequired = isRequired;
  protected readonly messagesOf = messagesOf;
  protected readonly dateLimits = dateLimits;
  protected readonly fileRule = fileRule;
  protected readonly digitKeys = digitKeys;

  protected readonly form = new SavedRecord<FormDefinition, Row[]>(
    ({ form_url }) => this.dynamicFromService.file(form_url),
    (file) => this.take(file),
  );

  async ionViewWillEnter() {
    const opened = JSON.stringify([await this.openRecord.key(), this.secId()]);
    if (this.isUnsaved() && opened === this.opened) return; // it lay under the settings
    this.opened = opened;
    this.cwsn.set(undefined);
    this.seen.set([]);
    this.name.set(await this.openRecord.name());
    await this.language.read();
    const definition = await this.openRecord.definition();
    if (!definition) return this.alertService.error('Data not found');
    return this.form.read(definition);
  }

  private async take(file: readonly Row[]) {
    const section = rowsWithin(file[0]?.['section']).find(({ sec_id }) => sameCode(sec_id, this.secId()));
    if (!section && this.cwsn()?.questions.length) return; // no reason to give up what was typed
    const conditions = await this.openRecord.conditions();
    this.key = await this.openRecord.key();
    const stored = (await this.openRecord.answers(this.key))[this.secId()];
    const questions = rowsWithin(section?.['question']).filter((question) => applies(question, conditions));
    this.section.set(section);
    this.cwsn.update((earlier) => new SectionForm(questions, stored, earlier));
  }

  /** Reads the form anew. What has been typed stays. */
  protected async handleRefresh(refresher: HTMLIonRefresherElement) {
    if (this.form.isKnown()) {
      const file = await this.form.stored();
      if (file) await this.take(file);
      else this.alertService.refused(undefined);
    } else {
      await this.form.again();
    }
    refresher.complete();
  }

  protected optionsOf({ options }: Row) {
    return ((options ?? []) as Row[]).map(({ id, value }) => ({ label: value, value: id }));
  }

  /** The answer that is to be verified, in words. */
  protected answerOf(question: Row): string {
    const answer = this.cwsn()!.answers.controls[question['id']].value;
    const option = this.optionsOf(question).find(({ value }) => sameCode(value, String(answer)));
    return option?.label ?? String(answer ?? '');
  }

  protected readonly send = (file: File) =>
    this.uploadService.upload(file, { bucket: this.environment.uploadsBucket, expiry: EXPIRY });

  protected async viewToVerify({ id }: Row) {
    const key = this.cwsn()!.answers.controls[id].value as string | null;
    if (!key) this.alertService.alert('File Not Uploaded');
    else if (!(await this.uploadService.openStored(key))) return;
    this.seen.update((seen) => [...seen, id]);
  }

  private isUnsaved = () => !!this.cwsn()?.answers.dirty || !!this.transfers()?.isRunning();

  async mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.isUnsaved());
  }

  protected readonly goBack = async () => {
    if (await this.mayLeave()) await this.navigate.back('/tabs/dynamic-index');
  };

  protected readonly localSubmit = async () => {
    if (!this.cwsn()!.isValid()) return; // changed while a file was still on its way
    try {
      await this.openRecord.save(this.key, this.secId(), this.cwsn()!.toStore());
    } catch (error) {
      console.error('The answers could not be kept', error);
      return this.alertService.error("This device can't keep the answers. Please free some space and try again");
    }
    return this.nav.navigateBack(['/tabs/dynamic-index'], { queryParams: { secId: this.secId() } });
  };
}
