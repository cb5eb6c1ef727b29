import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { NavController } from '@ionic/angular/nav-controller';
import type { FormDefinition, FormEnvelope } from '../../core/api/forms';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { COMPLETED, DynamicFormService, isAccepted, namesIn } from '../record/dynamic-form.service';
import { FULL, OpenRecordService } from '../record/open-record.service';
import { ToastHelperService } from '../record/toast-helper.service';
import { FormStatus, mayOpen, RecordRow, recordRows } from './record-rows';

const PAGE = 10;

interface Loaded {
  answer: FormEnvelope;
  rows?: RecordRow[];
  last?: Code;
}

/** The records that a form is to be filled for, such as schools. */
@Component({
  selector: 'app-dynamic-tablelist',
  imports: [UI],
  templateUrl: './dynamic-table-list.page.html',
  styleUrl: './dynamic-table-list.page.css',
  host: { '(window:resize)': 'fill()' },
})
export default class DynamicTablelistPage {
  private readonly dynamicFromService = inject(DynamicFormService);
  private readonly openRecord = inject(OpenRecordService);
  private readonly store = inject(KeyValueStoreService);
  private readonly session = inject(UserSessionService);
  private readonly toast = inject(ToastHelperService);
  private readonly nav = inject(NavController);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly code = viewChild('code', { read: IonInput });
  private readonly toForm = viewChild<ElementRef<HTMLElement>>('toForm');

  /** Given by the sections' page, which gets it back. */
  readonly Id = input<string>();

  private readonly form = signal<FormDefinition | undefined>(undefined);
  private readonly rows = signal<readonly RecordRow[]>([]);
  private last: Code;
  protected readonly count = signal(PAGE);
  /** The code that was searched for. */
  protected readonly found = signal('');
  protected readonly typed = signal('');
  protected readonly isSearching = signal(false);
  /** One record at a time shows its details. */
  protected readonly expanded = signal<RecordRow | undefined>(undefined);

  private readonly listed = computed(() => {
    const code = this.found();
    return code ? this.rows().filter(({ record }) => sameCode(record['udise_code'], code)) : this.rows();
  });
  protected readonly shown = computed(() => (this.found() ? this.listed() : this.listed().slice(0, this.count())));
  protected readonly isWhole = computed(() => this.shown().length === this.listed().length);

  protected readonly marks: Record<FormStatus, string> = {
    Completed: 'success',
    Pending: 'warning',
    'Not Completed': 'danger',
  };

  protected readonly list = new SavedRecord<void, Loaded>(
    async () => {
      const answer = await this.dynamicFromService.jsonFetch();
      if (!answer || !isAccepted(answer)) return answer && { answer };
      const user = encodeURIComponent(String(this.session.ulor_username()));
      const form = answer.url;
      if (!form?.list_url) return { answer, rows: [] };
      const records = await this.dynamicFromService.file(form.list_url.replace('{user_id}', () => user));
      return records && { answer, ...(await this.withStatus(records, form)) };
    },
    ({ answer, rows, last }) => {
      if (!rows) return this.toast.refused(answer);
      this.last = last;
      this.form.set(answer.url);
      this.rows.set(rows);
    },
  );

  constructor() {
    onLateSave(this.list.again);
    afterRenderEffect(() => {
      this.shown();
      void this.fill();
    });
  }

  /** A tablet has room for more: only what reaches below the screen can be scrolled, and brings the next ones. */
  protected async fill() {
    const view = await this.element.querySelector('ion-content')?.getScrollElement();
    if (view?.clientHeight && view.scrollHeight <= view.clientHeight && !this.isWhole())
      this.count.update((count) => count + PAGE);
  }

  async ionViewWillEnter() {
    this.rows.set([]);
    this.showAll();
    await this.store.set('qryfromId', this.Id());
    await this.list.read();
  }

  private async withStatus(records: readonly Row[], form: FormDefinition) {
    await this.openRecord.keepDefinition(form);
    const last = await this.openRecord.key();
    try {
      return { last, rows: recordRows(records, form, [last, ...(await this.openRecord.pending())]) };
    } catch (error) {
      void this.toast.presentToast((error as Error).message, 'error'); // the list of what was sent makes no sense
      return { rows: [] };
    }
  }

  protected showAll() {
    this.found.set('');
    this.expanded.set(undefined);
    this.count.set(PAGE);
  }

  protected handleRefresh(refresher: HTMLIonRefresherElement) {
    this.showAll();
    refresher.complete();
  }

  protected loadData(scroll: HTMLIonInfiniteScrollElement) {
    this.count.update((count) => count + PAGE);
    scroll.complete();
  }

  protected toggleSearch() {
    this.isSearching.update((isOpen) => !isOpen);
    afterNextRender(async () => (await this.code()?.getInputElement())?.focus(), { injector: this.injector });
  }

  protected search() {
    if (this.typed()) this.found.set(this.typed().trim());
    this.expanded.set(undefined);
    this.typed.set('');
    this.isSearching.set(false);
  }

  protected readonly mayOpen = ({ status }: RecordRow) => mayOpen(status, this.form()!, this.last);

  /** While a record shows its details, the next tap closes them. */
  protected handleClick(row: RecordRow) {
    this.expanded.update((open) => (open ? undefined : row));
    if (this.expanded())
      afterNextRender(() => this.toForm()?.nativeElement.scrollIntoView({ block: 'nearest' }), {
        injector: this.injector,
      });
  }

  protected async goToForm({ record, key, status, headline }: RecordRow) {
    if (status === 'Completed') {
      return this.toast.presentToast(COMPLETED, 'error');
    }
    const form = this.form()!;
    const columns = namesIn(form.condition_col);
    const conditions = Object.entries(record).filter(([name]) => columns.includes(name));
    try {
      await this.openRecord.open(form.id, key, headline?.value, Object.fromEntries(conditions));
    } catch (error) {
      console.error('The record could not be opened', error);
      return this.toast.presentToast(FULL, 'error');
    }
    return this.nav.navigateForward('/tabs/dynamic-index');
  }
}
