import { Component, computed, inject, input, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { CentrePupil } from '../../core/api/volunteer';
import { Position, PositionService } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { GraphqlService } from '../../core/http/graphql.service';
import { SavedRecord } from '../../core/http/saved-record';
import { boysFirst } from '../../core/school/boys-first';
import { namesakes } from '../../core/school/namesakes';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { matrixAddress } from '../matrix-address';
import {
  CREATE_MARK,
  CREATE_SUMMARY,
  Mark,
  MarkContext,
  markRecord,
  MARKS,
  nextMark,
  summaryRecord,
} from './centre-marks';

/** Who of a centre's pupils was there at the older visit. */
@Component({
  selector: 'app-student-attendance',
  imports: [UI],
  templateUrl: './student-attendance.page.html',
  styleUrl: './student-attendance.page.css',
})
export default class StudentAttendancePage {
  private readonly ulorService = inject(UlorService);
  private readonly graphql = inject(GraphqlService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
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
  /** What the store has accepted. */
  private readonly stored = signal<ReadonlyMap<Code, Mark>>(new Map());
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
  /** Some marks are new, or the store has only some of the pupils. */
  protected readonly isUnsaved = () => !!(this.marks().size || this.stored().size);
  readonly ionViewWillEnter = onOpened(this.volunteerId, (volunteer) => {
    this.forgetMarks();
    this.day.set(today());
    return this.list.read(volunteer);
  });

  private forgetMarks() {
    this.marks.set(new Map());
    this.stored.set(new Map());
  }

  private readonly namesakes = computed(() => namesakes((this.shown()?.list ?? []).map(({ Name }) => String(Name))));
  /** Only beside a name that another pupil has, too. */
  protected readonly numberOf = ({ Name, UniqueId }: CentrePupil) =>
    this.namesakes().has(String(Name)) ? UniqueId : undefined;
  protected readonly isBoy = (pupil: CentrePupil) => sameCode(pupil.Gender, 1);
  protected readonly markOf = (pupil: CentrePupil): Mark => this.marks().get(pupil.UniqueId) ?? MARKS[0];

  protected tap(pupil: CentrePupil) {
    this.marks.update((marks) => new Map(marks).set(pupil.UniqueId, nextMark(this.markOf(pupil))));
  }

  /** What the store has accepted already isn't sent again. The day counts as marked once it has them all. */
  protected readonly save = async () => {
    const pupils = this.shown()!.list;
    const context: MarkContext = {
      visitor: this.session.ulor_username(),
      day: dayText(this.day()),
      volunteer: pupils[0].VoluId,
      position: this.position,
    };
    const accepted = await Promise.all(pupils.map((pupil) => this.sendMark(pupil, context)));
    const missing = accepted.filter((isStored) => !isStored).length;
    if (missing) {
      const text = `${missing} of ${pupils.length} pupils are not stored yet. Please save again.`;
      return this.alertService.refused(undefined, text);
    }
    this.alertService.success('Student Attendance Stored Successfully');
    const createeattendmoninput = summaryRecord(pupils, context);
    if (!(await this.graphql.send('endpoint4', CREATE_SUMMARY, { createeattendmoninput }))) {
      return this.alertService.refused(undefined);
    }
    this.alertService.success('Student Attendance Status Stored Successfully');
    this.forgetMarks();
    if (this.isInView()) await this.navigate.dashboard();
  };

  private async sendMark(pupil: CentrePupil, context: MarkContext): Promise<boolean> {
    const [id, mark] = [pupil.UniqueId, this.markOf(pupil)];
    if (this.stored().get(id) === mark) return true;
    const createeattendanceinput = markRecord(pupil, mark, context);
    const answer = await this.graphql.send('endpoint3', CREATE_MARK, { createeattendanceinput });
    if (answer) this.stored.update((stored) => new Map(stored).set(id, mark));
    return !!answer;
  }
}
