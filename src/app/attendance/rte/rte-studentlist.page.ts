import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { AlertControllerService } from '../../core/feedback/alert-controller.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { Row, sameCode } from '../../core/http/envelope';
import { distinctNames } from '../../core/school/namesakes';
import { dayText, today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ABSENT, inOrder, isBoy, PRESENT, RteSection } from './rte-marks';
import { RteSyncService } from './rte-sync.service';
import { RteTablesService } from './rte-tables.service';

/** Today's marks of the section are still to be taken, being stored or sent, waiting on the device, or with the department. */
type Stage = 'open' | 'storing' | 'sending' | 'kept' | 'sent';

/** Marks the pupils of a section present or absent, with or without network. */
@Component({
  selector: 'app-rte-studentlist',
  imports: [UI],
  templateUrl: './rte-studentlist.page.html',
  styleUrl: './rte-studentlist.page.css',
})
export default class RteStudentAttendancePage {
  private readonly tables = inject(RteTablesService);
  private readonly rteSync = inject(RteSyncService);
  private readonly positions = inject(PositionService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly alertControllerService = inject(AlertControllerService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  readonly SchlD = input<string>();
  readonly ClsID = input<string>();
  readonly Sectn = input<string>();
  readonly session = input('1');

  protected readonly day = today();
  protected readonly stage = signal<Stage | undefined>(undefined);
  private readonly pupils = signal<readonly Row[]>([]);
  protected readonly shown = computed(() => inOrder(this.pupils()));
  protected readonly nameOf = distinctNames(
    () => this.shown().list,
    ({ StudNam, UNIQUEID }) => [StudNam, UNIQUEID],
  );
  /** Nobody who is listed here can be marked. */
  protected readonly isEmpty = computed(() => this.pupils().length > 0 && !this.shown().list.length);
  protected readonly date = dayText(this.day);

  readonly ionViewWillEnter = onOpened(
    () => this.section(),
    () => this.open(),
  );

  private async open() {
    if (this.day !== today()) return void this.toClasses();
    this.positions.current({ isExtra: true });
    await this.load();
    void this.follow();
    await this.tellOfMissed();
  }

  /** An earlier visit may still be sending. */
  private async follow() {
    if ((await this.rteSync.underWay(this.section(), this.day)) && this.isInView()) await this.load();
  }

  /** Whether the classes may be marked on the new day is asked there. */
  protected readonly toClasses = () => this.nav.navigateBack('/tabs/rte-classlist');
  protected readonly toSections = () => this.nav.navigateBack('/tabs/rte-classlist?Id=1');

  /** Yesterday's marks can no longer be saved. */
  protected readonly isUnsaved = () =>
    ['open', 'storing'].includes(this.stage()!) && this.day === today() && this.pupils().some(this.isAbsent);

  protected readonly isBoy = isBoy;
  protected readonly isAbsent = (pupil: Row) => sameCode(pupil['AttendanceStatus'] ?? pupil['PRST_ABST'], ABSENT);

  protected toggle(tapped: Row) {
    const PRST_ABST = this.isAbsent(tapped) ? PRESENT : ABSENT;
    this.pupils.update((pupils) => pupils.map((pupil) => (pupil === tapped ? { ...pupil, PRST_ABST } : pupil)));
  }

  protected readonly save = async () => {
    if (this.stage() === 'open') return this.keep();
    if (!this.network.isThere()) return undefined;
    return this.stage() === 'sent' ? this.alertService.error('Already Data Saved') : this.send();
  };

  /** On the device first, whatever the network does. */
  private async keep() {
    this.stage.set('storing');
    const isKept = await this.tables.keepMarks(this.section(), this.shown().list, this.day).catch((error) => {
      this.stage.set('open'); // the marks are only here
      throw error;
    });
    if (!isKept) {
      this.alertService.error('Already Data Saved');
      return this.load();
    }
    this.stage.set('sending');
    if (this.network.isOnline()) return this.send();
    await this.load();
    this.alertService.success('Student Attendance Stored Locally.Once You Got Internet Please Sync');
  }

  /** With a weak signal that may take long: the user can go on meanwhile. */
  private async send() {
    const sending = this.rteSync.send(this.section(), this.day).then(async (outcome) => {
      if (!this.isInView()) return true;
      await (outcome === 'arrived' ? this.nav.navigateBack('/tabs/rte-classlist?Id=2') : this.load());
      return true;
    });
    if (!(await patiently(sending, false)) && this.isInView()) await this.load();
  }

  private section = (): RteSection => ({
    SchlD: this.SchlD(),
    ClsID: this.ClsID(),
    Sectn: this.Sectn(),
    session: this.session(),
  });

  private async load() {
    const section = this.section();
    const day = this.day;
    const pupils = await this.tables.pupils(section, day);
    if (!pupils.length) {
      this.alertService.error('Please Sync Student List');
      await this.toClasses();
      return;
    }
    const marked = await this.tables.markedPupils(section, day);
    this.pupils.set(marked.length ? marked : pupils);
    if (this.isEmpty()) return this.stage.set(undefined);
    this.stage.set(!marked.length ? 'open' : (await this.tables.hasArrived(section, day)) ? 'sent' : 'kept');
  }

  private async tellOfMissed() {
    const missed = await this.tables.missed(this.section());
    const days = missed.map(({ day, count }) => `${count} marks of ${day}`).join(', ');
    if (days)
      await this.alertControllerService.confirmationAlerts(
        `${days} were not sent on their day, and can no longer be sent.`,
      );
  }
}
