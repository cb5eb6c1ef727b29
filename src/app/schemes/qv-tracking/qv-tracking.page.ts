import { Component, computed, inject, input, signal } from '@angular/core';
import type { TermReceipt } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsWithin } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { QV_BOOK, QV_KIT } from '../tracking/tracking-tiles';
import { changed, countOf, isFinal, lacksCount, TERM_RULES, TermAnswer, termAnswers } from './term-answers';

/** Whether each term's kit, or its books, arrived and how many. */
@Component({
  selector: 'app-qv-tracking',
  imports: [UI],
  templateUrl: './qv-tracking.page.html',
})
export default class QvTrackingPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();

  readonly type = input<string>();
  protected readonly thing = computed(() => ({ [QV_KIT]: 'Kit', [QV_BOOK]: 'Book' })[Number(this.type())]);
  /** As the questions name it. */
  protected readonly asked = computed(() => (this.thing() === 'Kit' ? 'kit' : this.thing()));
  private readonly flag = computed(() => (Number(this.type()) === QV_KIT ? 1 : 2));

  protected readonly answers = signal<readonly TermAnswer[]>([]);
  protected readonly isFinal = isFinal;
  protected readonly lacksCount = lacksCount;
  private readonly school = () => this.session.school_id() || this.session.school_key_id();
  protected readonly saved = new EditedList<number, ResponseEnvelope<TermReceipt[]>, TermAnswer>({
    ...TERM_RULES,
    name: (flag) => `terms/${flag}`,
    ask: (Flag) => this.ulorService.QVkitBookGet({ SchlId: this.school(), Flag }),
    rows: ({ result }) => termAnswers(rowsWithin(result)),
    show: (answers) => this.answers.set(answers),
  });

  protected readonly isUnsaved = () => this.saved.isEditable() && changed(this.answers()).length > 0;
  readonly ionViewWillEnter = onOpened(this.flag, this.saved.read);

  protected change(term: TermAnswer, changes: Partial<TermAnswer>) {
    this.answers.update((answers) => answers.map((own) => (own.Term === term.Term ? { ...own, ...changes } : own)));
  }

  protected buttonChange(term: TermAnswer, Res: string) {
    this.change(term, Res === '1' ? { Res } : { Res, NoOfItems: '' });
  }

  protected restrictFun(term: TermAnswer, field: HTMLIonInputElement) {
    const NoOfItems = countOf(String(field.value ?? '').replace(/\D$/, ''));
    field.value = NoOfItems;
    this.change(term, { NoOfItems });
  }

  protected readonly onsave = async () => {
    const rows = changed(this.answers());
    if (!rows.length) return this.alertService.error('No Changes Made');
    if (rows.some(lacksCount)) {
      this.alertService.error('Please Enter The Value');
      showFirstGap();
      return;
    }
    const isSaved = await this.saved.save((Flag) =>
      this.saved.replace(this.answers(), async (answers) => {
        const records = changed(answers).map(({ Term, Res, NoOfItems, IndexId }) => {
          return { IndxId: IndexId, SchlId: this.school(), Flag, Term, Res, NoOfItems };
        });
        // Without any the answer of an earlier try got lost.
        return this.alertService.outcome(
          records.length ? await this.ulorService.QVkitBookSave({ records }) : { dataStatus: true },
        );
      }),
    );
    if (isSaved) await this.leadBack('/tabs/schemes-tracking');
  };
}
