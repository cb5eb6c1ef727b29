import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { sameAddress } from '../../core/ui/same-address';
import { UI } from '../../core/ui/ui';
import { QV_BOOK, QV_KIT } from '../tracking/tracking-tiles';
import { beside, changed, countOf, isFinal, lacksCount, TermAnswer, termAnswers } from './term-answers';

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
  private readonly nav = inject(NavController);
  private readonly isInView = inView();
  private readonly isSame = sameAddress();

  readonly type = input<string>();
  protected readonly thing = computed(() => ({ [QV_KIT]: 'Kit', [QV_BOOK]: 'Book' })[Number(this.type())]);
  /** As the questions name it. */
  protected readonly asked = computed(() => (this.thing() === 'Kit' ? 'kit' : this.thing()));
  private readonly flag = computed(() => (Number(this.type()) === QV_KIT ? 1 : 2));

  protected readonly answers = signal<TermAnswer[]>([]);
  protected readonly isFinal = isFinal;
  protected readonly lacksCount = lacksCount;
  private readonly school = () => this.session.school_id() || this.session.school_key_id();
  protected readonly saved = new SavedRecord<number>(
    (Flag) => this.ulorService.QVkitBookGet({ SchlId: this.school(), Flag }),
    (answer) => this.answers.set(termAnswers(rowsOf(answer))),
  );

  private readonly isUnsaved = () => changed(this.answers()).length > 0;
  readonly mayLeave = () => this.alertService.mayLeave(this.isUnsaved());

  async ionViewWillEnter() {
    if (this.isSame() && this.isUnsaved()) return; // it lay under the settings
    await this.saved.read(this.flag());
  }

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
    const Flag = this.flag();
    const rows = changed(this.answers());
    if (!rows.length) return this.alertService.error('No Changes Made');
    if (rows.some(lacksCount)) {
      this.alertService.error('Please Enter The Value');
      showFirstGap();
      return;
    }
    const stored = await this.saved.stored();
    if (!stored) return this.alertService.refused(stored);
    const answers = beside(termAnswers(rowsOf(stored)), this.answers());
    if (rows.some(({ Term }) => isFinal(answers[Term - 1]))) {
      this.answers.set(answers);
      return this.alertService.warning('Already Data Saved');
    }
    const records = rows.map(({ Term, Res, NoOfItems }) => {
      const IndxId = answers[Term - 1].IndexId;
      return { IndxId, SchlId: this.school(), Flag, Term, Res, NoOfItems };
    });
    const answer = await this.ulorService.QVkitBookSave({ records });
    if (!this.alertService.outcome(answer)) return;
    if (this.isInView()) await this.nav.navigateBack('/tabs/schemes-tracking');
    else this.answers.set([]); // they are read anew
  };
}
