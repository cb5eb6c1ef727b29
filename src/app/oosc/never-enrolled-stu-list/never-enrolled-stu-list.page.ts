import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ListedNeverEnrolled, NeverEnrolledLists } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { hasKnownGender, PupilCardComponent } from '../pupil-card.component';
import { SavedSinceService } from '../saved-since.service';
import { sectionsInSteps } from '../sections-in-steps';
import { surveyorName } from '../surveyor';

/** Children who never went to a school: found by the user, and by others in the district. */
@Component({
  selector: 'app-never-enrolled-stu-list',
  imports: [UI, PupilCardComponent],
  templateUrl: './never-enrolled-stu-list.page.html',
  styles: `
    small {
      color: var(--app-muted);
    }
  `,
})
export default class NeverEnrolledStuListPage {
  private readonly session = inject(UserSessionService);
  private readonly ulorService = inject(UlorService);
  private readonly nav = inject(NavController);
  protected readonly savedSince = inject(SavedSinceService);

  protected readonly person = signal<Code>('');
  private readonly studList = signal<ListedNeverEnrolled[]>([]);
  private readonly distStudList = signal<ListedNeverEnrolled[]>([]);
  protected readonly sections = sectionsInSteps(() => [
    { heading: 'Survey by me', rows: this.studList() },
    { heading: 'Survey By Others', rows: this.distStudList() },
  ]);

  /** A refusal leaves the lists as they were. */
  protected readonly list = new SavedRecord<void, ResponseEnvelope<NeverEnrolledLists>>(
    () => this.savedSince.during('never-enrolled', this.ask()),
    ({ dataStatus, result }) => {
      if (!dataStatus) return;
      this.studList.set(shownOf(result?.my_survey));
      this.distStudList.set(shownOf(result?.my_dist_survey));
    },
  );

  protected readonly dayText = dayText;
  protected readonly isKnown = hasKnownGender;

  constructor() {
    onLateSave(this.list.again);
  }

  ionViewWillEnter() {
    this.person.set(surveyorName(this.session));
    void this.list.read();
  }

  private ask() {
    return this.ulorService.getNvrEnrolmentStudentListPhaseTwo(this.session.teacher_id(), this.session.district_id());
  }

  protected addSurvey() {
    const queryParams = { Id: '2', distId: this.session.district_id(), fun: 'add' };
    return this.nav.navigateForward(['/tabs/neverenrollment-quest'], { queryParams });
  }

  protected goToOoscSurvey(child: ListedNeverEnrolled) {
    const queryParams = {
      studentDetails: JSON.stringify(child),
      IndxID: child.IndxID,
      teacher: this.session.teacher_id(),
      school: this.session.school_key_id(),
      block: this.session.block_id(),
      Id: '2',
      schoolname: this.session.school_name(),
      distId: this.session.district_id(),
      fun: 'edit',
    };
    return this.nav.navigateForward(['/tabs/neverenrollment-quest'], { queryParams });
  }
}

const shownOf = (children: ListedNeverEnrolled[] | null | undefined) =>
  rowsWithin(children).filter((child) => child.dropout_reason != null && !sameCode(child.filter, 2));
