import { Component, computed, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { MonthRatings } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { LoadingService } from '../../core/feedback/loading.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { DialogComponent } from '../../core/ui/dialog.component';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { dayRows } from '../centre-days';
import { CentreDaysComponent } from '../centre-days.component';
import { isRated, monthRatings, RATED_MONTHS, rated, ratingField, RATINGS, YEAR } from './month-ratings';

type Month = (typeof RATED_MONTHS)[number];

/** Where a teacher rates a volunteer's attendance in three months, one after the other, with their photos in view. */
@Component({
  selector: 'app-volunteer-image',
  imports: [UI, CentreDaysComponent],
  templateUrl: './volunteer-image.page.html',
  styleUrl: './volunteer-image.page.css',
})
export default class VolunteerImagePage implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly loading = inject(LoadingService);

  readonly volName = input<string>();
  readonly volId = input<Code>();
  /** What is rated already, as the JSON text of a list with one element. */
  readonly Modaldata = input<string>();
  /** 1: only to be read. */
  readonly edit = input<Code>();

  private readonly dialog = viewChild.required(DialogComponent);
  protected readonly RATINGS = RATINGS;
  protected readonly months = RATED_MONTHS;
  protected readonly isRated = isRated;
  protected readonly editStatus = computed(() => sameCode(this.edit(), 1));
  protected readonly ratings = signal(monthRatings());
  /** The list of months ticks these. */
  protected readonly ticks = signal(monthRatings());
  /** What the dialog closes with: a rating counts once it is saved. */
  private saved = monthRatings();
  private onSave = false;

  protected readonly Month = signal<Month | undefined>(undefined);
  protected readonly rating = computed(() => {
    const month = this.Month();
    return month && this.ratings()[ratingField(month.name)];
  });
  protected readonly isRefused = signal(false);
  protected readonly days = signal<readonly Row[]>([]);

  /** The list of months is open; what is ticked there counts once it is submitted. */
  protected readonly conformCard = signal(false);
  protected readonly ticked = signal<Month | undefined>(undefined);

  protected readonly month = new SavedRecord<Month, readonly Row[]>(
    ({ month }) => this.readDays(month),
    (days) => this.days.set(days),
  );

  ngOnInit() {
    this.saved = monthRatings(JSON.parse(this.Modaldata() || '[]')[0]);
    this.ratings.set(this.saved);
    this.ticks.set(this.saved);
  }

  protected openCard() {
    this.ticked.set(this.Month());
    this.conformCard.set(true);
  }

  /** Without a month the list was only closed. */
  protected SelecMonth(month: Month | undefined) {
    this.conformCard.set(false);
    if (!month) return;
    this.isRefused.set(false);
    this.days.set([]);
    this.Month.set(month);
    this.month.read(month);
  }

  private async readDays(month: number): Promise<readonly Row[] | undefined> {
    const volunteer = this.volId();
    const photos = await this.loading.during('', () => this.ulorService.getTimeLineImages(volunteer, YEAR, month));
    if (!photos) return undefined;
    if (!photos.dataStatus) {
      this.alertService.error('Attendance not available for this month');
      return [];
    }
    this.days.set(rowsOf(photos).toReversed()); // without counts they can be judged, too
    const counts = await this.ulorService.getHvbStuAttndenceCount(volunteer, YEAR, month);
    if (!counts) return undefined;
    return counts.dataStatus ? dayRows(rowsOf(photos), rowsOf(counts)) : this.days();
  }

  protected rate(rating: Code) {
    this.ratings.update((ratings) => rated(ratings, this.Month()!.name, rating));
  }

  protected readonly SaveData = () => {
    this.isRefused.set(!this.rating());
    if (this.isRefused()) {
      this.alertService.error('Please enter valid data');
      showFirstGap();
      return;
    }
    this.onSave = true;
    this.ticks.set(this.ratings());
    this.Month.set(undefined);
    this.month.forget();
    if (RATED_MONTHS.every(({ name }) => isRated(this.ratings(), name))) this.goBack();
  };

  protected goBack() {
    const ratings: MonthRatings = monthRatings(this.onSave ? this.ratings() : this.saved);
    return this.dialog().close([ratings], 'submit');
  }
}
