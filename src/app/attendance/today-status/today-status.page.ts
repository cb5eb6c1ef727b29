import { Component, inject, resource, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { declared, LEVELS, levelsOf, missingIn, REASONS, STATUSES } from '../school-day';
import { SchoolDayService } from '../school-day.service';

const emptyForm = () =>
  new FormGroup({
    Partialyn: new FormControl('', { nonNullable: true }),
    Reason: new FormControl('', { nonNullable: true }),
    ...Object.fromEntries(LEVELS.map(({ column }) => [column, new FormControl(false, { nonNullable: true })])),
  });

/** Where the school says whether it works today, and what it has said. */
@Component({
  selector: 'app-today-status',
  imports: [UI],
  templateUrl: './today-status.page.html',
  styleUrl: './today-status.page.css',
})
export default class TodayStatusPage {
  private readonly schoolDay = inject(SchoolDayService);
  private readonly alertService = inject(AlertService);
  private readonly navigate = inject(NavigateService);
  private readonly session = inject(UserSessionService);
  private readonly isInView = inView();

  protected readonly statuses = STATUSES;
  protected readonly reasons = REASONS;
  protected readonly levels = levelsOf(this.session.catty_id());
  protected readonly canSync = this.session.isSchoolLogin() && sameCode(this.session.school_type_id(), 3);

  protected readonly day = signal(today());
  protected readonly dayText = dayText;
  protected form = emptyForm();

  /** A new object at each entry: nothing of an earlier one is shown again. */
  private readonly entry = signal<object | undefined>(undefined);
  /** The day as it was declared; null while it can be. */
  protected readonly stored = resource({
    params: () => this.entry(),
    loader: async () => {
      const stored = await this.schoolDay.find();
      if (stored === undefined) throw new Error('Whether the school works today could not be found out');
      return stored;
    },
  });

  protected readonly isUnsaved = () => this.form.dirty;
  protected readonly startAnew = () => {
    this.day.set(today());
    this.form = emptyForm();
    this.entry.set({});
  };
  readonly ionViewWillEnter = onOpened(() => today(), this.startAnew);

  protected readonly sync = () => this.schoolDay.refresh();

  protected readonly save = async () => {
    const choice = this.form.getRawValue();
    const missing = missingIn(choice);
    if (missing) {
      this.alertService.error(missing);
      showFirstGap();
      return undefined;
    }
    const outcome = await this.schoolDay.declare(declared(choice));
    if (typeof outcome !== 'string') return this.alertService.refused(outcome);
    this.startAnew();
    if (outcome === 'known') return this.alertService.warning('Already Data Saved');
    this.alertService.success('Today Status Saved Successfully');
    if (this.isInView()) await this.navigate.dashboard();
  };

  protected readonly isSet = (flag: Code) => sameCode(flag, 1);
  protected readonly isPartial = (status: Code) => sameCode(status, 3);

  protected anyWorks() {
    const choice: Row = this.form.value;
    return this.levels.some(({ column }) => choice[column]);
  }

  protected labelOf(options: readonly { value: string; label: string }[], code: Code) {
    return options.find(({ value }) => sameCode(value, code))?.label;
  }

  protected reasonFor(status: Code): string | undefined {
    if (sameCode(status, 2)) return 'Reason for fully not working';
    return this.isPartial(status) ? 'Reason for partially working' : undefined;
  }
}
