import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OoscStudentRow, ReferredPupil } from '../../core/api/oosc';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { PupilCardComponent } from '../pupil-card.component';
import { SavedSinceService } from '../saved-since.service';

/** Children whom other districts have referred to the user's. */
@Component({
  selector: 'app-other-district-survey',
  imports: [UI, PupilCardComponent],
  template: `
    <app-page heading="Student List" backTo="/tabs/oosctype">
      <h2 class="app-heading">District wise referred Students</h2>
      @for (pupil of drawn(); track pupil.student_id) {
        <app-pupil-card
          [gender]="pupil.gender"
          [name]="pupil.name"
          [phone]="pupil.phone_number || undefined"
          [survey]="surveyOf(pupil)"
          (picked)="goToOoscSurvey(pupil)"
        >
          <div>Class - {{ pupil.class_studying_id }}</div>
          <div>{{ pupil.house_address }}</div>
          <div>Reason: {{ pupil.dropout_reason }}</div>
          <div>Referred from: {{ pupil.referedDist }}</div>
        </app-pupil-card>
      }
      <app-saved [of]="list.record">
        @if (!pupils().length) {
          <p class="app-empty">{{ isRefused() ? 'No Data Found' : 'No referred students' }}</p>
        }
      </app-saved>
    </app-page>
  `,
})
export default class OtherDistrictSurveyPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly savedSince = inject(SavedSinceService);

  readonly Id = input<string>();
  readonly active = input<string>();

  protected readonly isRefused = signal(false);
  protected readonly list = new KeptList<[], ResponseEnvelope<ReferredPupil[]>, ReferredPupil>(
    () => this.savedSince.during('referred', this.ulorService.GetOoscOtherDistrict(this.session.district_id())),
    (answer) => {
      this.isRefused.set(!answer.dataStatus);
      return rowsOf(answer);
    },
  );
  protected readonly pupils = this.list.rows;
  protected readonly drawn = inSteps(this.pupils);

  constructor() {
    onLateSave(() => this.list.read());
  }

  ionViewWillEnter() {
    return this.list.read();
  }

  protected surveyOf({ Status, student_id }: ReferredPupil): 'Add' | 'Edit' | undefined {
    if (this.savedSince.has('referred', student_id)) return undefined;
    if (Status === null || Status === undefined || String(Status) === '1') return 'Add';
    return String(Status) === '2' ? 'Edit' : undefined;
  }

  protected goToOoscSurvey(pupil: ReferredPupil) {
    const { name, unique_id_no, house_address, student_id, class_studying_id, Status } = pupil;
    // The questionnaire knows children by the fields of the survey lists.
    const row: Partial<OoscStudentRow> = {
      student_name: name,
      new_ulor_id: unique_id_no,
      Address: house_address,
      stud_id: student_id,
      class_studying_id,
      Status,
    };
    return this.nav.navigateForward(['/tabs/ooscquestions'], {
      queryParams: {
        studentName: name,
        studentUlorNo: unique_id_no,
        Address: house_address,
        id: student_id,
        teacher: this.session.teacher_id(),
        Id: this.Id() ?? '4',
        active: this.active(),
        studentDetails: JSON.stringify(row),
      },
    });
  }
}
