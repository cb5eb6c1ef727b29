import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { FormDefinition, FormEnvelope, FormFileEntry, FormSection } from '../../core/api/forms';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsWithin, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { FIRST_COUNTS, UnansweredService } from '../../core/http/unanswered.service';
import { ofSession } from '../../core/session/of-session';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { leadBack } from '../../core/ui/lead-back';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { applies } from '../record/applies';
import { COMPLETED, completedKeys, DynamicFormService, isAccepted } from '../record/dynamic-form.service';
import { FormLanguage, FormLanguageComponent } from '../record/language.component';
import { OpenRecordService } from '../record/open-record.service';
import { ToastHelperService } from '../record/toast-helper.service';

const LIST = '/tabs/dynamic-table-list';
/** Of a description, until "Read More" is tapped. */
const SHORT = 60;
const TIME_TO_READ = 3000;
/** After a submit without an answer, when the server doesn't tell whether it has arrived. */
const AGAIN = ['Submit again?', 'The form may have arrived already: the last time no answer came.', 'Submit'] as const;

/** The sections of a form for one record. Once each is saved on the device, all of them are sent together. */
@Component({
  selector: 'app-index',
  imports: [UI, FormLanguageComponent],
  templateUrl: './dynamic-index.page.html',
  styleUrl: './dynamic-index.page.css',
})
export default class DynamicIndexPage {
  private readonly dynamicFromService = inject(DynamicFormService);
  private readonly openRecord = inject(OpenRecordService);
  private readonly unanswered = inject(UnansweredService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly alertService = inject(AlertService);
  private readonly toast = inject(ToastHelperService);
  private readonly turns = inject(SaveTurns);
  private readonly nav = inject(NavController);
  private readonly leadBack = leadBack();
  protected readonly language = inject(FormLanguage);

  private key: Code;
  /** Of the record, such as a school. */
  protected readonly name = signal<Code>(undefined);
  protected readonly sections = signal<readonly FormSection[]>([]);
  private readonly conditions = signal<Row>({});
  private readonly saved = signal<readonly string[]>([]);
  /** A section that asks nothing of this record can't be saved. */
  protected readonly isDone = (section: FormSection) =>
    this.saved().some((id) => sameCode(id, section.sec_id)) ||
    !rowsWithin(section.question).some((question) => applies(question, this.conditions()));
  protected readonly isReady = computed(() => !!this.sections().length && this.sections().every(this.isDone));
  /** The section whose description shows whole. */
  private readonly whole = signal<FormSection | undefined>(undefined);
  protected readonly isThanked = signal(false);

  /** There is no form: what is listed stays. */
  protected readonly isMissing = signal(false);
  protected readonly list = new SavedRecord<FormDefinition, FormFileEntry[]>(
    ({ form_url }) => this.dynamicFromService.file(form_url),
    ([form]) => (form ? this.take(rowsWithin(form.section)) : this.isMissing.set(true)),
  );

  constructor() {
    onLateSave(() => this.mark());
  }

  async ionViewWillEnter() {
    this.name.set(await this.openRecord.name());
    await this.language.read();
    const definition = await this.openRecord.definition();
    if (!definition) return this.toast.presentToast('Data not found', 'error');
    if (!this.list.isKnown() || !sameCode(await this.openRecord.key(), this.key)) return this.list.read(definition);
    // Without network too, the section that was just saved has its mark.
    await this.mark();
    await this.renew();
  }

  /** What is listed stays when the form can't be fetched. */
  private async renew(): Promise<boolean> {
    const file = await this.list.stored();
    if (file) this.list.show(file);
    return !!file;
  }

  private async mark() {
    this.saved.set(await this.openRecord.savedSections(this.key));
  }

  private async take(sections: readonly FormSection[]) {
    const conditions = await this.openRecord.conditions();
    this.conditions.set(conditions);
    const own = sections.filter((section) => applies(section, conditions));
    this.key = await this.openRecord.key();
    await this.mark();
    this.sections.set(own);
    this.isMissing.set(false);
    if (!own.length) await this.leaveEmpty();
  }

  private async leaveEmpty() {
    await this.openRecord.close();
    void this.toast.presentToast('Section list is empty..!', 'error');
    const Id = (await this.store.getData<Code>('qryfromId')) ?? '';
    await this.leadBack([LIST], { queryParams: { Id, secLength: 0 } });
  }

  protected async handleRefresh(refresher: HTMLIonRefresherElement) {
    if (!this.list.isKnown()) await this.list.again();
    else if (!(await this.renew())) this.toast.refused(undefined);
    refresher.complete();
  }

  protected description(section: FormSection) {
    if (!section.section_descrip || !section.section_descrip_t) return undefined;
    const text = this.language.text(section, 'section_descrip');
    const isLong = text.length > SHORT;
    const isWhole = section === this.whole();
    return { text: isLong && !isWhole ? `${text.slice(0, SHORT)}...` : text, isLong, isWhole };
  }

  /** While one shows whole, the next tap cuts it. */
  protected toggleDescription(section: FormSection) {
    this.whole.update((whole) => (whole ? undefined : section));
  }

  protected gotoDynamicForm({ sec_id: secId }: FormSection) {
    return this.nav.navigateForward(['/tabs/dynamic-form'], { queryParams: { secId } });
  }

  protected readonly finalSubmit = async () => {
    const key = await this.openRecord.key();
    const kind = `dynamic-form/${key}`;
    await this.turns.take(kind, () => this.send(kind, key));
  };

  private async send(kind: string, key: Code) {
    const sections = await this.openRecord.answers(key);
    if (!Object.keys(sections).length) return this.toList(); // sent meanwhile
    const Answer = Object.assign({}, ...Object.values(sections));
    const sent = await this.unanswered.sent<Row>(kind);
    const current = await this.dynamicFromService.jsonFetch();
    if (!current) return this.toast.refused(current);
    const isThere = hasArrived(current, key);
    if (isThere) {
      // From here without an answer, or from another phone.
      const isCorrected = sent && JSON.stringify(sent) !== JSON.stringify(Answer);
      void this.toast.presentToast(isCorrected ? FIRST_COUNTS : COMPLETED, 'warning');
      if (!sent) return;
      await this.unanswered.settled(kind);
      await this.openRecord.forget(key, sections);
      return this.toList();
    }
    if (isThere === undefined && sent && !(await this.alertService.confirm(...AGAIN))) return;

    const records = {
      user_id: this.session.ulor_username(),
      form_id: await this.store.getData('fromId'),
      db_pk: key,
      Answer,
    };
    const answer = await this.unanswered.send(kind, Answer, () =>
      this.dynamicFromService.DynmcFrmAnswrSave({ records }),
    );
    if (!answer || !isAccepted(answer)) return this.toast.refused(answer);
    if (answer.success) void this.toast.presentToast(answer.success, 'success');
    await this.openRecord.forget(key, sections);
    const isCorrected = Object.keys(await this.openRecord.answers(key)).length > 0;
    if (isCorrected) await this.unanswered.note(kind, Answer); // meanwhile: the next submit finds what counts
    void this.thank();
  }

  private async toList() {
    await this.leadBack(LIST);
  }

  private async thank() {
    this.isThanked.set(true);
    await ofSession(new Promise((resolve) => setTimeout(resolve, TIME_TO_READ)));
    await this.toList();
    this.isThanked.set(false);
  }
}

/** Undefined when the server doesn't tell. */
function hasArrived(answer: FormEnvelope, key: Code): boolean | undefined {
  try {
    return isAccepted(answer) ? completedKeys(answer.url!)?.some((other) => sameCode(other, key)) : undefined;
  } catch {
    return undefined;
  }
}
