import { Component, inject, input, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { FormDefinition, FormFileEntry, FormSection } from '../../core/api/forms';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { ActionComponent } from '../../core/ui/action.component';
import { inSteps } from '../../core/ui/in-steps';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { PageComponent } from '../../core/ui/page.component';
import { UI } from '../../core/ui/ui';
import { applies } from '../record/applies';
import { DynamicFormService } from '../record/dynamic-form.service';
import { FormLanguage, FormLanguageComponent } from '../record/language.component';
import { FULL, OpenRecordService } from '../record/open-record.service';
import { ToastHelperService } from '../record/toast-helper.service';
import { QuestionCardComponent } from './question-card.component';
import { SectionForm } from './section-form';

const WITHOUT_FILE = 'Your answers are saved. The file has not arrived yet.';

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
  private readonly toast = inject(ToastHelperService);
  private readonly nav = inject(NavController);
  protected readonly language = inject(FormLanguage);
  private readonly isInView = inView();

  private readonly page = viewChild.required(PageComponent);

  readonly secId = input<string>('');

  private key: Code;
  /** Of the record, such as a school. */
  protected readonly name = signal<Code>(undefined);
  protected readonly section = signal<FormSection | undefined>(undefined);
  protected readonly cwsn = signal<SectionForm | undefined>(undefined);
  protected readonly drawn = inSteps(
    () => this.cwsn()?.asked() ?? [],
    () => this.section()?.sec_id,
  );

  protected readonly form = new SavedRecord<FormDefinition, FormFileEntry[]>(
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
    if (!definition) return this.toast.presentToast('Data not found', 'error');
    return this.form.read(definition);
  }

  private async take([form]: readonly FormFileEntry[]) {
    const section = rowsWithin(form?.section).find(({ sec_id }) => sameCode(sec_id, this.secId()));
    if (!section && this.cwsn()?.questions.length) return; // no reason to give up what was typed
    const conditions = await this.openRecord.conditions();
    this.key = await this.openRecord.key();
    const stored = (await this.openRecord.answers(this.key))[this.secId()];
    const questions = rowsWithin(section?.question).filter((question) => applies(question, conditions));
    this.section.set(section);
    this.cwsn.update((earlier) => new SectionForm(questions, stored, earlier));
  }

  /** Reads the form anew. What has been typed stays. */
  protected async handleRefresh(refresher: HTMLIonRefresherElement) {
    if (this.form.isKnown()) {
      const file = await this.form.stored();
      if (file) await this.take(file);
      else this.toast.refused(undefined);
    } else {
      await this.form.again();
    }
    refresher.complete();
  }

  /** A file may be on its way for long: the answers don't wait for it. */
  protected readonly localSubmit = async (action: ActionComponent): Promise<void> => {
    if (!(await this.keep())) return;
    const page = this.page();
    const isKept = !page.isUnsaved() || (await action.save(this.keep));
    if (!this.isInView()) return; // left meanwhile
    if (isKept) await this.nav.navigateBack(['/tabs/dynamic-index'], { queryParams: { secId: this.secId() } });
    else if (isKept === undefined && page.isUnsaved() && (await this.keep())) {
      await this.toast.presentToast(WITHOUT_FILE, 'warning');
    }
  };

  /** Tells whether the answers, as they are now, are on the device. */
  private readonly keep = async (): Promise<boolean> => {
    const form = this.cwsn()!;
    if (!form.isValid()) return false; // changed while a file was still on its way
    form.answers.markAsPristine(); // what is typed from now on is new
    try {
      await this.openRecord.save(this.key, this.secId(), form.toStore());
      return true;
    } catch (error) {
      console.error('The answers could not be kept', error);
      form.answers.markAsDirty();
      await this.toast.presentToast(FULL, 'error');
      return false;
    }
  };
}
