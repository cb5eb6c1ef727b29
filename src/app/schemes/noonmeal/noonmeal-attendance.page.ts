import { Component, computed, inject, input, signal } from '@angular/core';
import type { NoonMealAttendance, NoonMealQuery } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { sectionName } from '../../core/school/class-label';
import { dayText, today } from '../../core/ui/day';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import {
  ABSENT,
  isClosed,
  isMealTime,
  markRecords,
  marksOf,
  MealRow,
  PRESENT,
  startingMarks,
  toggled,
} from './meal-marks';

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

  protected readonly list = new EditedRecord<NoonMealQuery, ResponseEnvelope<NoonMealAttendance[]>>({
    name: (query) => `noonMeal/${JSON.stringify(query)}`,
    ask: async (records) => {
      const answer = await this.ulorService.NoonMealAttendanceList({ records });
      return answer && said(answer);
    },
    value: (answer) => marksOf(startingMarks(rowsOf(answer))),
    isFinal: (answer) => isClosed(rowsOf(answer)),
    overtaken: 'Already Data Saved',
    show: (answer) => {
      if (!answer.dataStatus) this.alertService.refused(answer);
      this.isClosed.set(isClosed(rowsOf(answer)));
      this.rows.set(startingMarks(rowsOf(answer)));
    },
  });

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

  protected readonly save = () =>
    this.list.save(() =>
      this.list.replace(marksOf(this.rows()), async (stored) => {
        const records = markRecords(this.rows(), rowsOf(stored), this.day());
        const answer = await this.ulorService.NoonMealAttendanceCUD({ records });
        const message = 'Noon Meal Attendance Added Sucessfully';
        return this.alertService.outcome(answer?.dataStatus ? { ...answer, message } : answer && said(answer));
      }),
    );
}

/** These answers have their words in a field of their own. */
const said = <T extends ResponseEnvelope>(answer: T): T => ({ ...answer, message: answer['msg'] || answer.message });
