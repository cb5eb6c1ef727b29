import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { PositionService } from '../../core/device/position.service';
import { AlertControllerService } from '../../core/feedback/alert-controller.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { CardMark } from '../../core/ui/class-section.component';
import { dayText, today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { mayBeMarked } from '../school-day';
import { SchoolDayService } from '../school-day.service';
import { RteSyncService } from './rte-sync.service';
import { isSent, RteTablesService } from './rte-tables.service';

/** The classes and sections that have pupils with free places; green when the department has their marks of today. */
@Component({
  selector: 'app-rte-classlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="RTE Class List"
      backTo="/tabs/dashboard"
      [rows]="rows()"
      [empty]="isSynced() ? 'No Data Found' : 'Please Sync Student List'"
      [mark]="mark"
      [mayOpen]="mayOpen"
      [(chosen)]="chosen"
      [ofDay]="day()"
      (newDay)="enter()"
      (picked)="open($event)"
    >
      @if (chosen() === undefined) {
        <app-icon-action end name="Sync" icon="sync" free [run]="sync" />
      }
      <p>
        School Name
        <b>{{ school }}</b>
      </p>
      @if (!isSynced()) {
        <app-action below class="app-inset" fill="outline" free [run]="sync">Sync</app-action>
      }
    </app-class-section>
  `,
})
export default class RteClasslistPage {
  private readonly tables = inject(RteTablesService);
  private readonly rteSync = inject(RteSyncService);
  private readonly ownLists = inject(OwnListsService);
  private readonly positions = inject(PositionService);
  private readonly schoolDay = inject(SchoolDayService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly alertControllerService = inject(AlertControllerService);
  private readonly navigate = inject(NavigateService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  /** 1 opens the sections of the class that was chosen before. */
  readonly Id = input<string>();

  protected readonly school = inject(UserSessionService).school_name();
  protected readonly day = signal(today());
  protected readonly chosen = signal<Code>(undefined);
  /** Undefined until it is known that pupils may be marked today. */
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly isSynced = signal(false);
  private status: Row = {};

  constructor() {
    this.positions.current({ isExtra: true });
    this.tables.changed.pipe(takeUntilDestroyed()).subscribe(() => this.rows() && this.show());
  }

  ionViewWillEnter() {
    return this.enter(sameCode(this.Id(), 1));
  }

  protected async enter(keepsClass = false) {
    const isNewDay = this.day() !== today();
    if (isNewDay) this.rows.set(undefined);
    if (isNewDay || !keepsClass) this.chosen.set(undefined);
    this.day.set(today());
    const status = await this.schoolDay.stored();
    if (!this.isInView()) return;
    if (!status) {
      this.alertService.error("Please Sync Today's Status");
      // In this page's place: on the way back it would only lead there again.
      await this.nav.navigateForward('/tabs/attendance/teacher/today-status', { replaceUrl: true });
    } else if (sameCode(status['Partialyn'], 2)) {
      const text = `Your school is marked as Fully Not Functional for ${this.dayText()}. You cannot mark attendance for this date.`;
      if (await this.alertControllerService.confirmationAlerts(text)) await this.navigate.dashboard();
    } else {
      this.status = status;
      if (this.network.isOnline() && (await this.tables.sections()).length) await this.fetch(true);
      if (!(await this.show()) && this.isInView()) this.alertService.error('Please Sync Student List');
    }
  }

  /** An older list serves only until this login has asked for one: it may be that of another school. */
  private readonly fetch = (hasOlder: boolean) =>
    this.ownLists.have('rte', async () => hasOlder, this.rteSync.loadLists);

  protected readonly sync = async () => {
    if (!this.network.isThere()) return;
    const isComplete = await this.fetch(false);
    if (!isComplete) this.alertService.refused(undefined);
    else if (await this.show()) this.alertService.success('Student List Stored Locally');
    else {
      this.isSynced.set(true);
      this.alertService.error('No Data Found');
    }
  };

  protected readonly mark = (rows: readonly Row[], isSection: boolean): CardMark => {
    const done = rows.every((row) => isSent(row, this.day()));
    const [{ present, absent }] = rows;
    return { done, text: done && isSection ? `P - ${present} A - ${absent}` : undefined };
  };

  protected readonly mayOpen = async (classId: Code) => {
    if (mayBeMarked(this.status, classId)) return true;
    await this.alertControllerService.confirmationAlerts(
      `Your school is marked as Partially Functional for ${this.dayText()}. ` +
        'Only some classes are functional.You cannot mark attendance for this class',
    );
    return false;
  };

  protected open({ SchlD, ClsID, Sectn }: Row) {
    return this.nav.navigateForward(['/tabs/rte-studentlist'], { queryParams: { SchlD, ClsID, Sectn, session: 1 } });
  }

  /** How many sections there are. */
  private async show(): Promise<number> {
    const sections = await this.tables.sections();
    this.rows.set(sections);
    return sections.length;
  }

  private dayText = () => dayText(this.day());
}
