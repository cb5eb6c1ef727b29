import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { inSteps } from '../../core/ui/in-steps';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { applies } from '../record/applies';
import { DynamicFormService, FormDefinition } from '../record/dynamic-form.service';
import { FormLanguage, FormLanguageComponent } from '../record/language.component';
import { OpenRecordService } from '../record/open-record.service';
import { QuestionCardComponent } from './question-card.component';
import { SectionForm } from './section-form';

/** One section of a form that the server defines. Its answers stay on the device until the whole form is sent. */
@Component({
  selector: 'app-dynamic-form',
  imports: [UI, FormLanguageComponent, QuestionCardComponent],
  templateUrl: './dynamic-form.page.html',
  styleUrl: './dynamic-form.page.css',
})
export default class DynamicFormPage {
  private readonly dynamicFromService = inject(DynamicFormService);
  private readonly openRecord = inject(OpenRecordService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  protected readonly language = inject(FormLanguage);

  readonly secId = input<string>('');

  private key: Code;
  /** Of the record, such as a school. */
  protected readonly name = signal<Code>(undefined);
  protected readonly section = signal<Row | undefined>(undefined);
  protected readonly cwsn = signal<SectionForm | undefined>(undefined);
  protected readonly drawn = inSteps(
    () => this.cwsn()?.asked() ?? [],
    () => this.section()?.['sec_id'],
  );

  protected readonly form = new SavedRecord<FormDefinition, Row[]>(
    ({ form_url }) => this.dynamicFromService.file(form_url),
    (file) => this.take(file),
  );

  protected readonly isUnsaved = () => !!this.cwsn()?.answers.dirty;

  readonly ionViewWillEnter = onOpened(
    () => [this.openRecord.opened, this.secId()],
    () => this.open(),
  );

  private async open() {
    this.cwsn.set(undefined);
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

  protected readonly localSubmit = async () => {
    if (!this.cwsn()!.isValid()) return; // changed while a file was still on its way
    try {
      await this.openRecord.save(this.key, this.secId(), this.cwsn()!.toStore());
    } catch (error) {
      console.error('The answers could not be kept', error);
      return this.alertService.error("This device can't keep the answers. Please free some space and try again");
    }
    this.cwsn()!.answers.markAsPristine();
    return this.nav.navigateBack(['/tabs/dynamic-index'], { queryParams: { secId: this.secId() } });
  };
}
