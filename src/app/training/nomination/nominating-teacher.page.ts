import { Component, computed, inject, signal } from '@angular/core';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { HeldPages } from '../../core/feedback/held-pages';
import { Code, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { inSteps } from '../../core/ui/in-steps';
import { leadBack } from '../../core/ui/lead-back';
import { onLateSave } from '../../core/ui/on-late-save';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { NominationLists, NominationService } from './nomination.service';
import { changed, Nomination, TeacherRow, UNSENT } from './nominations';

/** So that nobody takes "try again" for "not saved". */
const KEPT = 'Saved Locally';
const UNSAVED = 'The teachers that you have ticked or unticked are not saved yet.';

/** A school nominates its staff for the department's programmes, with network or without. */
@Component({
  selector: 'app-nominating-teacher',
  imports: [UI],
  templateUrl: './nominating-teacher.page.html',
  styleUrl: './nominating-teacher.page.css',
})
export default class NominatingTeacherPage {
  private readonly nominations = inject(NominationService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly pages = inject(HeldPages);
  private readonly leadBack = leadBack();

  protected readonly hasSchool = !!this.nominations.school();
  protected readonly lists = signal<NominationLists>({ programmes: [], staff: [] });
  protected readonly known = new SavedRecord<void, NominationLists>(
    () => this.nominations.read(),
    (lists) => {
      this.lists.set(lists);
      if (!lists.nominations) this.alertService.refused(undefined); // one can go on, as without network
    },
  );

  protected readonly program = signal<Code>('');
  /** The chosen programme's nominations; undefined until they are known. */
  protected readonly insertData = signal<readonly Nomination[] | undefined>(undefined);
  /** Whether some were saved here and not yet accepted. */
  protected readonly isWaiting = signal(false);
  private isTicked = false;

  protected readonly rows = computed(() => {
    const { programmes, staff, nominations = [] } = this.lists();
    return staff.map((teacher) => {
      const isOwn = ({ TeachId }: Nomination) => sameCode(TeachId, teacher.teacher_id);
      const shown = nominations.filter((one) => isOwn(one) && one.isactive);
      const labels = shown.flatMap((one) => programmes.filter(({ value }) => sameCode(value, one.NomProgram)));
      return {
        teacher,
        programmes: [...new Set(labels.map(({ label }) => label))],
        isNominated: !!this.insertData()?.some((one) => isOwn(one) && one.isactive),
      };
    });
  });
  protected readonly drawn = inSteps(this.rows);

  protected readonly isUnsaved = () => this.isTicked;

  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      if (!this.hasSchool) return;
      this.program.set('');
      this.insertData.set(undefined);
      this.isWaiting.set(false);
      void this.known.read();
    },
  );

  constructor() {
    onLateSave(() => this.showAccepted());
  }

  /** The page was opened again while the save before was still on its way. */
  private async showAccepted() {
    const lists = this.isTicked ? undefined : await this.known.stored();
    if (!lists || this.isTicked) return;
    this.lists.set(lists);
    if (this.program()) await this.getIdValue(this.program());
  }

  protected async getIdValue(program: Code) {
    const before = this.program();
    this.program.set(program);
    if (this.isTicked && !(await this.alertService.confirm('Leave this program?', UNSAVED))) {
      this.program.set(before);
      return;
    }
    this.insertData.set(undefined);
    this.isTicked = false;
    const own = await this.nominations.ofProgramme(program, this.lists().staff, this.network.isOnline());
    if (this.program() !== program) return;
    this.insertData.set(own);
    this.isWaiting.set(own.some(({ Status }) => Status === UNSENT));
  }

  protected onCheckboxChange(teacher: TeacherRow, isNominated: boolean) {
    const about = { SchlId: this.nominations.school(), NomProgram: this.program(), isNominated };
    this.isTicked = true;
    this.insertData.update((own) => changed(own ?? [], teacher, about));
  }

  protected readonly saveData = async () => {
    const own = this.insertData() ?? [];
    const program = this.program();
    if (!own.length && !(await this.nominations.keptOf(program)).length) {
      return this.alertService.error('No teachers assigned for the selected program');
    }
    await this.nominations.save(program, own);
    this.isTicked = false;
    if (this.network.isThere()) this.send(program);
    else this.alertService.warning(KEPT);
    await this.leadBack('/tabs/dashboard');
  };

  /** Nobody waits for it: whatever comes of it is said on the dashboard. */
  private async send(program: Code) {
    const isAccepted = await this.nominations.send(program, this.lists());
    this.pages.late.update((count) => count + 1);
    if (isAccepted) this.alertService.success('Saved Successfully');
    else if (isAccepted === false) this.alertService.error('No Data Saved');
    else {
      this.alertService.refused(undefined);
      this.alertService.warning(KEPT);
    }
  }
}
