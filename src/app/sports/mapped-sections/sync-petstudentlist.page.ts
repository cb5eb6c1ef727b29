import { Component, inject, input, signal } from '@angular/core';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { CardMark } from '../../core/ui/class-section.component';
import { UI } from '../../core/ui/ui';
import { MappedSectionsService } from './mapped-sections.service';

/** Brings the pupils of single sections onto the device, for the battery test. */
@Component({
  selector: 'app-sync-petstudentlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="PET Class List"
      backTo="/tabs/attendance/sync-settings"
      asGiven
      [rows]="rows()"
      [mark]="mark"
      [(chosen)]="chosen"
      (picked)="getStudentsList($event)"
    >
      <p>
        School Name
        <b>{{ schoolname() }}</b>
      </p>
    </app-class-section>
  `,
})
export default class SyncPetstudentlistPage {
  private readonly mapped = inject(MappedSectionsService);
  private readonly alertService = inject(AlertService);

  readonly schoolid = input<string>();
  readonly schoolname = input<string>();

  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly chosen = signal<Code>(undefined);
  /** After a download the page goes on with the class's other sections. */
  private synClassDate = false;
  private position?: Position;
  /** Whose pupils are on their way. */
  private readonly loading = signal<readonly Code[]>([]);

  constructor() {
    inject(PositionService)
      .current({ isExtra: true, isPrecise: false })
      .then((position) => (this.position = position));
  }

  async ionViewWillEnter() {
    if (!this.synClassDate) this.chosen.set(undefined);
    await this.getClassLocalDB();
  }

  private async getClassLocalDB() {
    this.rows.set(await this.mapped.sections(this.schoolid()));
  }

  /** The day of the last download; a class goes by its first section. */
  protected readonly mark = (rows: readonly Row[], isSection: boolean): CardMark => {
    const row = isSection ? rows.at(-1)! : rows[0];
    if (isSection && this.loading().includes(row['Id'])) return { text: 'Loading...' };
    return { text: sameCode(row['SyncClassDate'], 1) ? `(${row['date']})` : undefined };
  };

  protected async getStudentsList(section: Row) {
    const id: Code = section['Id'];
    if (this.loading().includes(id)) return;
    this.loading.update((loading) => [...loading, id]);
    const count = await this.mapped.download(section, this.position);
    this.loading.update((loading) => loading.filter((other) => other !== id));
    if (count === null)
      return this.alertService.error("This device can't keep the pupils. Please free some space and try again");
    if (!count) return this.alertService.refused(count === 0 ? { message: 'No Data Found' } : undefined);
    this.alertService.success('PET Student List Stored Locally');
    this.synClassDate = true;
    await this.getClassLocalDB();
  }
}
