import { Component, computed, inject, input, signal } from '@angular/core';
import type { TrainingListRow } from '../../core/api/training';
import { Code, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseDocumentsService } from './course-documents.service';
import { distinct, periodsOf } from './units';

/** A grade's terms, units and periods; a period opens its document. */
@Component({
  selector: 'app-unit-list',
  imports: [UI],
  templateUrl: './unit-list.page.html',
  styleUrl: './unit-list.page.css',
})
export default class UnitListPage {
  private readonly documents = inject(CourseDocumentsService);
  private readonly viewer = inject(ViewerService);

  /** The grade. */
  readonly id = input<string>();

  protected readonly list = new KeptList<[grade: Code], TrainingListRow[], TrainingListRow>(
    ([grade]) => this.documents.getStdClass(grade),
    (rows) => rows,
  );
  private readonly rows = this.list.rows;

  /** One is open at most, and one unit in it. */
  protected readonly openTerm = signal<Code>(undefined);
  protected readonly openUnit = signal<Code>(undefined);
  protected readonly termList = computed(() => distinct(this.rows(), 'term'));
  protected readonly unitList = computed(() =>
    distinct(
      this.rows().filter(({ term }) => sameCode(term, this.openTerm())),
      'Unit',
    ),
  );
  protected readonly periodList = computed(() => periodsOf(this.rows(), this.openTerm(), this.openUnit()));

  private isOpening = false;

  readonly ionViewWillEnter = onOpened(this.id, (grade) => {
    this.termExpand(undefined);
    return this.list.read(grade);
  });

  protected termExpand(term: Code) {
    this.openTerm.update((open) => (open === term ? undefined : term));
    this.openUnit.set(undefined);
  }

  protected expand(unit: Code) {
    this.openUnit.update((open) => (open === unit ? undefined : unit));
  }

  protected async downLoadPdf(row: TrainingListRow) {
    if (this.isOpening) return;
    this.isOpening = true;
    const address = await this.documents.addressOf(row);
    const { Content: pdfName, Grade: grade, Unit: unit, Period: period } = row;
    if (address) await this.viewer.pdf(address, { pdfName, grade, unit, period });
    this.isOpening = false;
  }
}
