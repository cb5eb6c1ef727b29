import { Component, computed, effect, inject, input, signal } from '@angular/core';
import type { PupilSchemeStatus } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { ResponseEnvelope, Row, rowsOf, rowsWithin } from '../../core/http/envelope';
import { AcademicYearService } from '../../core/school/academic-year.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { BreakfastMark, breakfastMarks, breakfastRecords, CHOICES, MARK_RULES, pupilsIn } from './breakfast';
import { BREAKFAST, SectionContext, statusQuery } from './scheme-list';

/** Who of a class section has the school's breakfast. The page has the button for `save`. */
@Component({
  selector: 'app-breakfast-grid',
  imports: [UI],
  template: `
    <app-saved [of]="saved">
      <p class="app-note">{{ year() }}</p>
      <p class="app-heads">
        <span>NAME &amp; ULOR ID</span>
        <span>Status</span>
      </p>
      <ul class="app-lines">
        @for (mark of marks(); track mark.pupil['id']) {
          <li>
            <span>
              {{ mark.pupil['name'] }}
              <small>({{ mark.pupil['user_id'] }})</small>
            </span>
            <div role="group" [attr.aria-label]="mark.pupil['name']">
              @for (choice of choices; track choice.code) {
                <button
                  type="button"
                  [attr.aria-pressed]="mark.code === choice.code"
                  [disabled]="mark.isLocked"
                  (click)="choose(mark, choice.code)"
                >
                  {{ choice.name }}
                </button>
              }
            </div>
          </li>
        } @empty {
          <li class="app-empty">No Data Found</li>
        }
      </ul>
    </app-saved>
  `,
  styleUrl: './breakfast-grid.component.css',
})
export class BreakfastGridComponent {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly academicYear = inject(AcademicYearService);
  private readonly session = inject(UserSessionService);

  readonly context = input.required<SectionContext>();
  protected readonly choices = CHOICES;
  protected readonly year = signal<string | null>(null);
  protected readonly marks = signal<readonly BreakfastMark[]>([]);
  readonly isUnsaved = computed(() => this.saved.isEditable() && this.marks().some(({ isChosen }) => isChosen));

  /** Of the class section. */
  private pupils?: Row[];
  readonly saved = new EditedList<SectionContext, ResponseEnvelope<PupilSchemeStatus[]>, BreakfastMark>({
    ...MARK_RULES,
    name: ({ classId, section }) => `breakfast/${classId}${section}`,
    ask: (context) => this.load(context),
    rows: (answer) => breakfastMarks(this.pupils ?? [], answer.dataStatus ? rowsOf(answer) : undefined),
    show: (marks) => this.marks.set(marks),
  });

  /** At every entry of the page. */
  protected readonly reading = effect(() => {
    const context = this.context();
    this.pupils = undefined;
    void this.saved.read(context);
  });

  /** The pupils come from the file of the whole school, which is large: a save doesn't ask for it again. */
  private async load(context: SectionContext) {
    const [pupils, year, answer] = await Promise.all([
      this.pupils ?? this.loadPupils(context),
      this.academicYear.current(),
      this.ulorService.SchemeByStudList(statusQuery(BREAKFAST, context)),
    ]);
    this.pupils = pupils;
    if (year === undefined) return undefined;
    this.year.set(year);
    return pupils && answer;
  }

  private async loadPupils(context: SectionContext): Promise<Row[] | undefined> {
    const file = await this.ulorService.schoolFile(context.school, 1);
    return file && pupilsIn(rowsWithin(file['studentlist']), context);
  }

  protected choose(chosen: BreakfastMark, code: number) {
    this.marks.update((marks) => marks.map((mark) => (mark === chosen ? { ...mark, code, isChosen: true } : mark)));
  }

  readonly save = () =>
    this.saved.save(async ({ school }) => {
      if (!this.marks().length) {
        this.alertService.error("Please mark 'Y' status for any student");
        return false;
      }
      return this.saved.replace(this.marks(), async (marks) => {
        const about = { school, teacher: this.session.teacher_id(), year: this.year() };
        const answer = await this.ulorService.SchemeSaveBreakFast({ records: breakfastRecords(marks, about) });
        if (answer?.dataStatus) this.alertService.success('Data Saved Successfully');
        else this.alertService.refused(answer && { message: 'Please check did you have changed' });
        return !!answer?.dataStatus;
      });
    });
}
