import { Component, inject, input, signal } from '@angular/core';
import { PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { CardMark } from '../../core/ui/class-section.component';
import { UI } from '../../core/ui/ui';
import { ClassSectionsService } from './class-sections.service';
import { SectionDownloadService } from './section-download.service';

/** Brings the pupils of single sections onto the device, with the marks that they have today. */
@Component({
  selector: 'app-sync-studentlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="Class List"
      backTo="/tabs/attendance/sync-settings?Id=1"
      [rows]="rows()"
      [mark]="mark"
      [(chosen)]="chosen"
      (picked)="download($event)"
    >
      <p>
        School Name
        <b>{{ school }}</b>
      </p>
      @if (failed()) {
        <app-retry [run]="load" />
      }
    </app-class-section>
  `,
})
export default class SyncStudentlistPage {
  private readonly sections = inject(ClassSectionsService);
  private readonly downloads = inject(SectionDownloadService);
  private readonly alertService = inject(AlertService);
  private readonly loader = inject(LoaderOverlayService);

  /** 1 keeps the class that was chosen before. */
  readonly Id = input<string>();

  protected readonly school = inject(UserSessionService).school_name();
  protected readonly chosen = signal<Code>(undefined);
  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly failed = signal(false);

  constructor() {
    inject(PositionService).current({ isExtra: true });
  }

  ionViewWillEnter() {
    if (!sameCode(this.Id(), 1)) this.chosen.set(undefined);
    return this.load();
  }

  protected readonly load = async () => {
    const rows = await this.sections.find();
    this.rows.set(rows);
    this.failed.set(!rows);
  };

  /** The day of the last download. */
  protected readonly mark = ([row]: readonly Row[], isSection: boolean): CardMark => ({
    text: sameCode(row[isSection ? 'SyncDate' : 'SyncClassDate'], 1) ? `(${row['date']})` : undefined,
  });

  protected download({ ClsID, Sectn }: Row) {
    return this.loader.during(async () => {
      const pupils = await this.downloads.load(ClsID, String(Sectn));
      if (pupils) this.alertService.success('Student List Stored Locally');
      else this.alertService.refused(pupils === 0 ? { message: 'No Data Found' } : undefined);
      this.rows.set(await this.sections.stored());
    });
  }
}
