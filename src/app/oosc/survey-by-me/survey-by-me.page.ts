import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OoscStudentRow } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { hasKnownGender, PupilCardComponent } from '../pupil-card.component';
import { sectionsInSteps } from '../sections-in-steps';

const TYPES = ['To be admitted', 'To be verified', 'Non-Target'];

/** The children whom the user has surveyed in an academic year. */
@Component({
  selector: 'app-survey-by-me',
  imports: [UI, PupilCardComponent],
  templateUrl: './survey-by-me.page.html',
})
export default class SurveyByMePage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  readonly Id = input<string>();
  readonly page = input<string>();
  readonly active = input<string>();

  protected readonly acYrList = [
    { label: '2022-2023', value: '2022' },
    { label: '2023-2024', value: '2023' },
  ];
  protected readonly acyear = signal<Code>(undefined);
  protected readonly pupils = signal<readonly OoscStudentRow[]>([]);
  protected readonly search = signal<string | undefined>(undefined);
  protected readonly sections = sectionsInSteps(
    () =>
      TYPES.map((heading) => ({ heading, rows: this.pupils().filter((pupil) => pupil.reason_type === heading) }))
        .filter(({ rows }) => rows.length)
        .map(({ heading, rows }) => ({ heading, rows: rows.filter((pupil) => this.isFound(pupil)) })),
    this.search,
  );
  protected readonly list = new SavedRecord<Code, ResponseEnvelope<OoscStudentRow[]>>(
    (year) => this.ulorService.getAccListSurvey(this.session.teacher_id(), year),
    (answer) => this.pupils.set(rowsOf(answer)),
  );

  protected getOOSCstuList(year: Code) {
    if (year === this.acyear()) return;
    this.acyear.set(year);
    this.pupils.set([]);
    this.search.set(undefined);
    void this.list.read(year);
  }

  private isFound(pupil: OoscStudentRow): boolean {
    const text = (this.search() ?? '').trim().toLowerCase();
    return String(pupil.student_name ?? '')
      .toLowerCase()
      .includes(text);
  }

  protected readonly isKnown = hasKnownGender;

  protected surveyOf({ Status }: OoscStudentRow): 'Add' | 'Edit' | undefined {
    const status = String(Status ?? '');
    return status ? (['1', '2'].includes(status) ? 'Edit' : undefined) : 'Add';
  }

  protected goToOoscSurvey(pupil: OoscStudentRow) {
    const searched = this.search() === undefined ? {} : { filter: 1 };
    return this.nav.navigateForward(['/tabs/ooscquestions'], {
      queryParams: {
        studentDetails: JSON.stringify({ ...pupil, ...searched }),
        teacher: this.session.teacher_id(),
        school: this.session.school_key_id(),
        Id: this.Id() ?? '5',
        schoolname: this.session.school_name(),
        active: this.active(),
        page: this.page(),
      },
    });
  }
}
