import { Component, computed, inject, OnInit, signal } from '@angular/core';
import type { TrainingListRow } from '../../core/api/training';
import { FilesService } from '../../core/device/files.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { ofSession } from '../../core/session/of-session';
import { UI } from '../../core/ui/ui';
import { CourseDocumentsService } from './course-documents.service';
import { distinct } from './units';

const GRADE = 4;

/** The units of grade 4, then the periods of one; their documents open in the device's own app. */
@Component({
  selector: 'app-grade-units',
  imports: [UI],
  template: `
    <app-page backTo="/tabs/spoken-english" [heading]="heading()" [backStep]="toUnits()">
      <app-saved [of]="list">
        @if (unit()) {
          <ul class="numbers">
            @for (period of periods(); track $index) {
              <li>
                <button type="button" (click)="downLoadPdf(period)">
                  Periods
                  <b>{{ period.Period }}</b>
                </button>
              </li>
            }
          </ul>
        } @else {
          <ul class="numbers units">
            @for (unit of unitList(); track unit) {
              <li>
                <button type="button" (click)="showData(unit)">
                  {{ unit }}
                  <b>Unit</b>
                </button>
              </li>
            }
          </ul>
          @if (!unitList().length) {
            <p class="app-empty">No Data Found</p>
          }
        }
      </app-saved>
      <footer><img src="assets/images/leave/bg.svg" alt="" /></footer>
    </app-page>
  `,
  styleUrl: './numbers.css',
})
export default class GradeUnitsPage implements OnInit {
  private readonly documents = inject(CourseDocumentsService);
  private readonly files = inject(FilesService);
  private readonly alertService = inject(AlertService);

  private readonly rows = signal<readonly TrainingListRow[]>([]);
  protected readonly list = new SavedRecord<void, TrainingListRow[]>(
    () => this.documents.getStdClass(GRADE),
    (rows) => this.rows.set(rows),
  );
  protected readonly unit = signal<Code>(undefined);
  protected readonly unitList = computed(() => distinct(this.rows(), 'Unit'));
  protected readonly periods = computed(() => this.rows().filter((row) => sameCode(row.Unit, this.unit())));
  protected readonly heading = computed(() => `Grade ${GRADE}` + (this.unit() ? ` Unit - ${this.unit()}` : ''));
  protected readonly toUnits = computed(() => (this.unit() ? () => this.unit.set(undefined) : undefined));
  private isLoading = false;

  ngOnInit() {
    this.list.read();
  }

  protected showData(unit: Code) {
    this.unit.set(unit);
  }

  protected async downLoadPdf(period: TrainingListRow) {
    if (this.isLoading) return;
    this.isLoading = true;
    const address = await this.documents.addressOf(period);
    if (address) await this.downloadTrainingPdf(address, fileName(period.Content));
    this.isLoading = false;
  }

  private async downloadTrainingPdf(address: string, name: string) {
    const loading = fetch(address).then((answer) => (answer.ok ? answer.blob() : undefined));
    const content = await ofSession(loading).catch(() => undefined);
    const isSaved = content && (await this.files.save(name, content));
    if (isSaved) await this.files.open(name);
    else this.alertService.error('File download failed');
  }
}

/** Whatever the storage calls it, it stays in the app's folder. */
const fileName = (key: Code) =>
  `${String(key)
    .replace(/\.pdf$/i, '')
    .replace(/[^\w-]+/g, '_')}.pdf`;
