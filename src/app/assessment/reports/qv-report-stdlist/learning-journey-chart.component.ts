import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { ReportComponent } from '../../../core/files/report.component';
import { loadFonts } from '../../../core/files/web-fonts';
import { DataService } from '../../../core/http/data.service';
import { Code, sameCode } from '../../../core/http/envelope';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { inView } from '../../../core/ui/in-view';
import { LoChartRow } from '../../framework/answers';
import { ApiService } from '../../framework/api.service';
import { parsedList } from '../../framework/records';
import { averages, domainCharts, LoDomainMaster, loTable, pupilCounts } from '../learning-journey';
import { DoughnutComponent } from './doughnut.component';
import { learningJourneyTexts } from './learning-journey-texts';

const TAMIL_MEDIUM = 16;
const FONTS = [
  ...[400, 600, 700].map((weight) => ({
    family: 'Poppins',
    weight,
    file: `poppins/files/poppins-latin-${weight}-normal.woff2`,
  })),
  ...[400, 700].map((weight) => ({
    family: 'Catamaran',
    weight,
    file: `catamaran/files/catamaran-tamil-${weight}-normal.woff2`,
  })),
  { family: 'Ubuntu', weight: 700, file: 'ubuntu/files/ubuntu-latin-700-normal.woff2' },
];

/**
 * How a section stands in the learning outcomes of a term, on one page. Where it is placed it makes its PDF by itself,
 * then asks to be removed, whatever came of it.
 */
@Component({
  selector: 'app-learning-journey-chart',
  imports: [ReportComponent, DoughnutComponent],
  templateUrl: './learning-journey-chart.component.html',
  styleUrl: './learning-journey-chart.component.css',
})
export class LearningJourneyChartComponent {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly data = inject(DataService);
  protected readonly environment = inject(AppEnvironment);
  private readonly report = viewChild.required(ReportComponent);
  private readonly isInView = inView();
  private readonly destroyRef = inject(DestroyRef);

  readonly class_id = input.required<Code>();
  readonly section = input.required<Code>();
  readonly term = input.required<Code>();
  readonly medium = input.required<Code>();
  readonly closeLoData = output<boolean>();

  protected readonly selectedLang = computed(() => (sameCode(this.medium(), TAMIL_MEDIUM) ? 'Tam' : 'Eng'));
  protected readonly text = computed(() => learningJourneyTexts(this.selectedLang(), this.term()));
  protected readonly name = computed(
    () => `LearningJourney_${this.selectedLang() === 'Tam' ? 'Tamil' : 'English'}.pdf`,
  );
  protected readonly fonts = signal('');

  private readonly master = signal<LoDomainMaster>({ domain_list: [], lo_class_list: [] });
  private readonly rows = signal<LoChartRow[]>([]);
  protected readonly table = computed(() => loTable(this.master(), this.rows(), this.class_id()));
  protected readonly average = computed(() => averages(this.table()));
  protected readonly counts = computed(() => pupilCounts(this.rows()));
  protected readonly groups = computed(() => domainCharts(this.master(), this.rows(), this.medium()));

  constructor() {
    afterNextRender(() => this.generatePdf());
  }

  private async generatePdf() {
    try {
      // Only the drawing covers the page: who doesn't want to wait for the server can go on.
      if (await this.load()) await this.report().print();
    } finally {
      if (!this.destroyRef.destroyed) this.closeLoData.emit(false);
    }
  }

  /** False when there is nothing to draw, or nobody who waits for it. */
  private async load(): Promise<boolean> {
    const [master, answer, fonts] = await Promise.all([
      this.data.getRecord<LoDomainMaster>(`${this.environment.dataCdnUrl}qv_lo_domain_master_data_staging.json`),
      this.apiService.user().then((user) =>
        this.apiService.getLearningJourneyChart({
          school_id: user?.school_id,
          class_id: this.class_id(),
          section: this.section(),
          term: this.term(),
          acYr: this.apiService.getacadamic_yearid(),
        }),
      ),
      loadFonts(FONTS),
    ]);
    this.master.set({ domain_list: parsedList(master?.domain_list), lo_class_list: parsedList(master?.lo_class_list) });
    this.rows.set(parsedList(answer?.result));
    this.fonts.set(fonts);
    if (!this.isInView()) return false;
    if (this.rows().length && this.table().length) return true;
    if (answer && master) this.alertService.warning('No Data Found');
    else this.alertService.refused(undefined);
    return false;
  }
}
