import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { READING_LEVELS } from '../campaign/reading-levels';

const COUNTS = [
  { label: 'Total Students', count: 'TotStudCount' },
  { label: 'Not Updated', count: 'NotUpdated' },
  { label: 'Not Applicable', count: 'NotApplicable' },
  { label: 'Long Absent', count: 'LongAbsent' },
  ...READING_LEVELS.slice(0, 4),
];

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
  private readonly list = signal<Row[]>([]);
  protected readonly options = computed(() => this.list().map(({ id, level }) => ({ value: id, label: level })));
  protected readonly chosen = signal<Code>(undefined);
  protected readonly classes = signal<Row[]>([]);

  protected readonly terms = new SavedRecord(
    () => this.ulorService.TermMasterApi({}),
    (answer) => {
      if (answer.dataStatus) this.list.set(rowsOf(answer));
      this.choose(this.termOf(this.chosen() || this.Term())?.['id']);
    },
  );
  protected readonly classCounts = new SavedRecord<Code>(
    (Term) => this.ulorService.ClsTchrWiseStudCount({ TchrId: this.teacher, Term }),
    (answer) => this.classes.set(rowsOf(answer)),
  );

  ionViewWillEnter() {
    this.classCounts.forget();
    return this.terms.read();
  }

  protected choose(term: Code) {
    this.chosen.set(term);
    if (term) this.classCounts.read(term);
    else this.classCounts.forget();
  }

  protected open({ section, class_id }: Row) {
    const { id, edit_status } = this.termOf(this.chosen())!;
    const queryParams = { Term: id, Section: section, Class: class_id, Edit: edit_status };
    return this.nav.navigateForward(['/tabs/section-student-list'], { queryParams });
  }

  private termOf(id: Code) {
    return this.list().find((term) => sameCode(term['id'], id));
  }
}
