import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { CampaignTerm, ClassLevelCounts } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { READING_LEVELS } from '../campaign/reading-levels';

const COUNTS = [
  { label: 'Total Students', count: 'TotStudCount' },
  { label: 'Not Updated', count: 'NotUpdated' },
  { label: 'Not Applicable', count: 'NotApplicable' },
  { label: 'Long Absent', count: 'LongAbsent' },
  ...READING_LEVELS.slice(0, 4),
] as const;

/** How many pupils of each class section stand at which reading level in a term. */
@Component({
  selector: 'app-student-status',
  imports: [UI],
  templateUrl: './student-status.page.html',
  styleUrl: './student-status.page.css',
})
export default class StudentStatusPage {
  private readonly ulorService = inject(UlorService);
  private readonly nav = inject(NavController);
  private readonly teacher = inject(UserSessionService).ulor_username();

  /** The term that the page was left with, when it is opened anew. */
  readonly Term = input<string>();

  protected readonly heading = `Student Status ( ${this.teacher} )`;
  protected readonly counts = COUNTS;
  protected readonly chosen = signal<Code>(undefined);

  protected readonly terms = new KeptList<[], ResponseEnvelope<CampaignTerm[]>, CampaignTerm>(
    () => this.ulorService.TermMasterApi({}),
    (answer) => (answer.dataStatus ? rowsOf(answer) : undefined),
  );
  protected readonly options = computed(() => this.terms.rows().map(({ id, level }) => ({ value: id, label: level })));

  protected readonly classes = new KeptList<[Code], ResponseEnvelope<ClassLevelCounts[]>, ClassLevelCounts>(
    ([Term]) => this.ulorService.ClsTchrWiseStudCount({ TchrId: this.teacher, Term }),
    rowsOf,
  );

  constructor() {
    // With each answer about the terms, also on the way back. A quick one changes only the rows.
    effect(() => {
      this.terms.rows();
      if (!this.terms.record.isKnown()) return;
      untracked(() => this.choose(this.termOf(this.chosen() || this.Term())?.id));
    });
    onLateSave(() => this.choose(this.chosen()));
  }

  readonly ionViewWillEnter = () => this.terms.read();

  protected choose(term: Code) {
    this.chosen.set(term);
    if (term) void this.classes.read(term);
  }

  protected open({ section, class_id }: ClassLevelCounts) {
    const { id, edit_status } = this.termOf(this.chosen())!;
    const queryParams = { Term: id, Section: section, Class: class_id, Edit: edit_status };
    return this.nav.navigateForward(['/tabs/section-student-list'], { queryParams });
  }

  private termOf(id: Code) {
    return this.terms.rows().find((term) => sameCode(term.id, id));
  }
}
