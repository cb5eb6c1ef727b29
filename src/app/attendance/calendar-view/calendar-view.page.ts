import { DatePipe, formatDate } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { CalendarDay } from '../../core/api/attendance';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsWithin } from '../../core/http/envelope';
import { today } from '../../core/ui/day';
import { UI } from '../../core/ui/ui';
import { CalendarEvent, eventOf, eventRows, slotsOf } from './slots';
import { MonthComponent } from './month.component';

const dayOf = (time: Date) => formatDate(time, 'yyyy-MM-dd', 'en');

/** The school's calendar: what is booked for the two slots of each day, and by whom. */
@Component({
  selector: 'app-calendar-view',
  imports: [UI, DatePipe, MonthComponent],
  templateUrl: './calendar-view.page.html',
  styleUrl: './calendar-view.page.css',
})
export default class CalendarViewPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);

  /** Undefined until they have arrived. */
  protected readonly rows = signal<readonly CalendarDay[] | undefined>(undefined);
  protected readonly failed = signal(false);
  protected readonly day = signal(today());
  /** Whether the user has come to a day since the page was entered. */
  protected readonly isChosen = signal(false);

  private readonly events = computed(() => (this.rows() ?? []).map(eventOf));
  protected readonly eventDays = computed(() => this.events().map(({ startTime }) => dayOf(startTime)));
  protected readonly shown = computed(() => this.events().filter(({ startTime }) => dayOf(startTime) === this.day()));
  protected readonly slots = computed(() => slotsOf(this.rows()?.find((row) => row.date === this.day())));

  ionViewWillEnter() {
    this.isChosen.set(false);
    return this.viewData();
  }

  protected readonly viewData = async () => {
    const answer = await this.ulorService.getschoolSlot();
    if (answer) this.rows.set(eventRows(rowsWithin(answer.result)));
    else this.alertService.refused(undefined);
    this.failed.set(!this.rows());
  };

  protected onCurrentDateChanged(day: string) {
    this.day.set(day);
    this.isChosen.set(true);
  }

  protected async onEventSelected({ title, startTime, endTime }: CalendarEvent) {
    const [from, to] = [startTime, endTime].map((time) => formatDate(time, 'medium', 'en'));
    const alert = await this.alertCtrl.create({
      header: title,
      message: `From: ${from}\n\nTo: ${to}`,
      buttons: ['OK'],
    });
    await alert.present();
  }
}
