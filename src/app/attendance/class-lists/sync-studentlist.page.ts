import { Component, inject, input } from '@angular/core';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, sameCode } from '../../core/http/envelope';
import { CardMark } from '../../core/ui/class-section.component';
import { UI } from '../../core/ui/ui';
import { OwnSections } from './own-sections';
import { SectionDownloadService } from './section-download.service';

/** Brings the pupils of single sections onto the device, with the marks that they have today. */
@Component({
  selector: 'app-sync-studentlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="Class List"
      backTo="/tabs/attendance/sync-settings?Id=1"
      [rows]="own.rows()"
      [retry]="own.failed() && own.read"
      [mark]="mark"
      [(chosen)]="own.chosen"
      (picked)="download($event)"
    >
      <p>
        School Name
        <b>{{ own.school }}</b>
      </p>
    </app-class-section>
  `,
})
export default class SyncStudentlistPage {
  private readonly downloads = inject(SectionDownloadService);
  private readonly alertService = inject(AlertService);

  /** 1 keeps the class that was chosen before. */
  readonly Id = input<string>();

  protected readonly own = new OwnSections();

  constructor() {
    inject(PositionService).current({ isExtra: true });
  }

  ionViewWillEnter() {
    return this.own.enter(this.Id());
  }

  /** The day of the last download. */
  protected readonly mark = ([row]: readonly Row[], isSection: boolean): CardMark => ({
    text: sameCode(row[isSection ? 'SyncDate' : 'SyncClassDate'], 1) ? `(${row['date']})` : undefined,
  });

  protected async download({ ClsID, Sectn }: Row) {
    const pupils = await this.downloads.load(ClsID, String(Sectn));
    if (pupils) this.alertService.success('Student List Stored Locally');
    else this.alertService.refused(pupils === 0 ? { message: 'No Data Found' } : undefined);
    await this.own.read();
  }
}
