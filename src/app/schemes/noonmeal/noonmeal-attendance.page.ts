import { Component, computed, inject, input, signal } from '@angular/core';
import type { NoonMealAttendance, NoonMealQuery } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { sectionName } from '../../core/school/class-label';
import { dayText, today } from '../../core/ui/day';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ABSENT, isClosed, isMealTime, markRecords, MealRow, PRESENT, startingMarks, toggled } from './meal-marks';

/** Who of a class section ate the noon meal today. */
@Component({
  selector: 'app-noonmeal-attendance',
  imports: [UI],
  templateUrl: './noonmeal-attendance.page.html',
  styleUrl: './noonmeal-attendance.page.css',
})
export default class NoonmealAttendancePage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly turns = inject(SaveTurns);

  readonly dataCollection = input<string>();
  protected readonly group = computed<Row>(() => JSON.parse(this.dataCollection() ?? '{}'));
  protected readonly sectionName = sectionName;
  protected readonly day = signal(today());
  protected readonly isOpen = signal(false);
  protected readonly isClosed = signal(false);
  protected readonly rows = signal<readonly MealRow[]>([]);
  protected readonly isUnsaved = computed(() => this.list.isEditable() && this.rows().some(({ isTapped }) => isTapped));
  protected readonly words: Record<number, string> = { [PRESENT]: 'P', [ABSENT]: 'A' };
  protected readonly dayText = dayText;

  protected readonly list = new SavedRecord<NoonMealQuery, ResponseEnvelope<NoonMealAttendance[]>>(
    (records) => this.ulorService.NoonMealAttendanceList({ records }),
    (answer) => {
      const rows = rowsOf(answer);
      if (!answer.dataStatus) this.refused(answer);
      this.isClosed.set(isClosed(rows));
      this.rows.set(startingMarks(rows));
    },
  );

  private readonly enter = onOpened(
    () => ({ day: today(), group: this.group() }),
    ({ day, group }) => {
      const { school_key_id, class_id, section } = group;
      this.day.set(day);
      return this.list.read({
        school_id: school_key_id,
        class: class_id,
        sec: String(section ?? '').trim(),
        att_date: day,
      });
    },
  );

  ionViewWillEnter() {
    this.isOpen.set(isMealTime());
    this.enter();
  }

  protected toggle(row: MealRow) {
    this.rows.update((rows) => rows.map((other) => (other === row ? toggled(row) : other)));
  }

  protected readonly save = () => this.list.save(() => this.turns.take('noonMeal', () => this.send()));

  private async send(): Promise<boolean> {
    const stored = await this.list.stored();
    if (!stored?.dataStatus) {
      this.refused(stored);
      return false;
    }
    const marks = rowsOf(stored);
    if (isClosed(marks)) {
      this.list.show(stored);
      this.alertService.warning('Already Data Saved');
      return false;
    }
    const records = markRecords(this.rows(), marks, this.day());
    const answer = await this.ulorService.NoonMealAttendanceCUD({ records });
    if (answer?.dataStatus) this.alertService.success('Noon Meal Attendance Added Sucessfully');
    else this.refused(answer);
    return !!answer?.dataStatus;
  }

  private refused(answer: ResponseEnvelope | undefined) {
    this.alertService.refused(answer && { message: answer['msg'] || answer.message });
  }
}
