import { computed, Directive, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { withQuery } from '../../core/http/address';
import { today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { CheckupPupil, CheckupTables } from './checkup-records';
import { CheckupsService, CheckupTable } from './checkups.service';

/** In `sync`: the page is to be filled in, or shows what is stored. */
export const NEW = 1;
export const STORED = 2;

/** What the three pages of a checkup have in common. Each is filled in once for a pupil, and then only shows that. */
@Directive()
export abstract class CheckupPage<Table extends CheckupTable> {
  protected readonly checkups = inject(CheckupsService);
  private readonly nav = inject(NavController);
  protected readonly isInView = inView();

  readonly schoolid = input<string>();
  readonly class = input<string>();
  readonly section = input<string>();
  readonly studentname = input<string>();
  readonly studentid = input<string>();
  readonly clsteacherid = input<string>();
  readonly screenedteachergender = input<string>();
  readonly studentgender = input<string>();
  readonly menu = input<string>();

  protected readonly pupil = computed((): CheckupPupil => ({
    schoolid: this.schoolid() ?? '',
    class: this.class() ?? '',
    section: this.section() ?? '',
    studentname: this.studentname() ?? '',
    studentid: this.studentid() ?? '',
    clsteacherid: this.clsteacherid() ?? '',
    screenedteachergender: this.screenedteachergender() ?? '',
    studentgender: this.studentgender() ?? '',
    menu: this.menu() ?? '',
  }));

  protected abstract readonly table: Table;
  /** Nothing until it is known what is stored. */
  protected readonly sync = signal<typeof NEW | typeof STORED | undefined>(undefined);
  /** What is stored couldn't be read. */
  protected readonly isUnread = signal(false);
  /** On which the page was entered. */
  protected date = today();

  /** Fills the page with what is stored, or clears it. */
  protected abstract show(rows: readonly CheckupTables[Table][]): void;

  /** Something was entered that isn't on the device yet. */
  protected abstract readonly isUnsaved: () => boolean;

  protected readonly enter = async () => {
    const pupil = this.pupil();
    this.date = today();
    this.sync.set(undefined);
    this.isUnread.set(false);
    if (!pupil.studentid) return;
    const rows = await this.checkups.read(this.table, pupil).catch(() => undefined);
    if (pupil !== this.pupil()) return; // another pupil's page was opened meanwhile
    if (!rows) return this.isUnread.set(true);
    this.show(rows);
    this.sync.set(rows.length ? STORED : NEW);
  };
  readonly ionViewWillEnter = onOpened(this.pupil, this.enter);

  protected goOn(page: string) {
    return this.nav.navigateForward([`/tabs/${page}`], { queryParams: this.pupil() });
  }

  protected pageBefore(page: string) {
    return withQuery(`/tabs/${page}`, { ...this.pupil() });
  }

  protected readonly pupilList = computed(() => {
    const { schoolid, class: classId, section, studentname, studentid, menu } = this.pupil();
    return withQuery('/tabs/health-studentlist', { schoolid, class: classId, section, studentname, studentid, menu });
  });

  protected openPupilList() {
    return this.nav.navigateBack(this.pupilList());
  }
}
