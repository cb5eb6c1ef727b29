import { Component, computed, inject, input, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { CentrePupil } from '../../core/api/volunteer';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertControllerService } from '../../core/feedback/alert-controller.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { boysFirst } from '../../core/school/boys-first';
import { distinctNames } from '../../core/school/namesakes';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { matrixAddress } from '../matrix-address';
import { Mark, MarkContext, MARKS, nextMark } from './centre-marks';
import { SentMarksService } from './sent-marks.service';

const FIRST_MARKS = 'These marks had arrived before you changed them. They count as they were:';

/** Who of a centre's pupils was there at the older visit. */
@Component({
  selector: 'app-student-attendance',
  imports: [UI],
  templateUrl: './student-attendance.page.html',
  styleUrl: './student-attendance.page.css',
})
export default class StudentAttendancePage {
  private readonly ulorService = inject(UlorService);
  private readonly sentMarks = inject(SentMarksService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly information = inject(AlertControllerService);
  private readonly navigate = inject(NavigateService);
  private readonly isInView = inView();

  readonly volunteerId = input<string>();
  readonly searchTxt = input<string>();

  /** Undefined when the server refused the list. */
  private readonly pupils = signal<readonly CentrePupil[] | undefined>(undefined);
  protected readonly shown = computed(() => {
    const pupils = this.pupils();
    return pupils && boysFirst(pupils, 'Gender', 'Name');
  });
  /** By pupil. */
  private readonly marks = signal<ReadonlyMap<Code, Mark>>(new Map());
  /** The store may have only some of the pupils, or no summary. */
  private readonly isBegun = signal(false);
  protected readonly day = signal(today());
  private position?: Position;

  protected readonly list = new SavedRecord(
    (volunteer: Code) => this.ulorService.getStduentList(volunteer),
    ({ dataStatus, result }) => this.pupils.set(dataStatus ? rowsWithin(result) : undefined),
  );

  constructor() {
    inject(PositionService)
      .current({ isExtra: true, isPrecise: false })
      .then((position) => (this.position = position));
  }

  protected readonly back = computed(() => {
    const visit = { searchTxt: this.searchTxt(), volunteerId: this.volunteerId() };
    return matrixAddress('/tabs/teacher/volunteer-inspection', visit);
  });
  protected readonly isUnsaved = () => !!this.marks().size || this.isBegun();
  readonly ionViewWillEnter = onOpened(this.volunteerId, (volunteer) => {
    this.forgetMarks();
    this.day.set(today());
    return this.list.read(volunteer);
  });

  private forgetMarks() {
    this.marks.set(new Map());
    this.isBegun.set(false);
  }

  protected readonly nameOf = distinctNames(
    () => this.shown()?.list ?? [],
    ({ Name, UniqueId }) => [Name, UniqueId],
  );
  protected readonly isBoy = (pupil: CentrePupil) => sameCode(pupil.Gender, 1);
  protected readonly markOf = (pupil: CentrePupil): Mark => this.marks().get(pupil.UniqueId) ?? MARKS[0];

  protected tap(pupil: CentrePupil) {
    this.marks.update((marks) => new Map(marks).set(pupil.UniqueId, nextMark(this.markOf(pupil))));
  }

  /** The day counts as marked once the store has all pupils. */
  protected readonly save = async () => {
    const pupils = this.shown()!.list;
    const context: MarkContext = {
      visitor: this.session.ulor_username(),
      day: dayText(this.day()),
      volunteer: pupils[0].VoluId,
      position: this.position,
    };
    this.isBegun.set(true);
    const stored = await this.sentMarks.send(pupils, this.markOf, context);
    const missing = stored.filter((word) => !word).length;
    if (missing) {
      const text = `${missing} of ${pupils.length} pupils are not stored yet. Please save again.`;
      return this.alertService.refused(undefined, text);
    }
    this.alertService.success('Student Attendance Stored Successfully');
    const answer = await this.sentMarks.sendSummary(pupils, context);
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Student Attendance Status Stored Successfully');
    const others = pupils.flatMap((pupil, index) =>
      stored[index] === this.markOf(pupil).word ? [] : `${this.nameOf(pupil)}: ${stored[index]}`,
    );
    this.forgetMarks();
    if (others.length) await this.information.confirmationAlerts(`${FIRST_MARKS} ${others.join(', ')}`);
    if (this.isInView()) await this.navigate.dashboard();
  };
}
