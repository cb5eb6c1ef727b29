import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import type { PeTeacherDetails } from '../../core/api/sports';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { FIRST_COUNTS, UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';

const YES = '1';
const NO = '2';
const SAVE = 'sports-question';

/** What a physical-education teacher is asked once, before the sports pages open. */
@Component({
  selector: 'app-sports-question',
  imports: [UI],
  templateUrl: './sports-question.page.html',
  styles: `
    form {
      padding: 16px 16px 0;
    }
  `,
})
export default class SportQuestionPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  protected readonly sportForm = new FormGroup({
    KWIB: new FormControl('', Validators.required),
    PreferredDistrict: new FormControl<Code>('', Validators.required),
    sportSpecialization: new FormControl('', Validators.required),
    personalAchievement: new FormControl('', Validators.required),
  });
  /** The district is asked of those who are interested; the questions after it move up for the others. */
  protected readonly isInterested = signal(false);
  protected readonly answers = [
    { label: 'Yes', value: YES },
    { label: 'No', value: NO },
  ];

  protected readonly districts = signal<readonly PickerOption[] | undefined>(undefined);
  protected readonly list = new SavedRecord(
    () => this.ulorService.getDistrictList(),
    (answer) => {
      if (!answer.dataStatus) this.alertService.refused(answer);
      this.districts.set(
        (answer['hapitation'] ?? []).map(({ DistId, DistName }: Row) => ({ value: DistId, label: DistName })),
      );
    },
  );

  protected readonly isUnsaved = () => this.sportForm.dirty;
  readonly ionViewWillEnter = onOpened(
    () => undefined,
    () => {
      this.sportForm.reset();
      this.isInterested.set(false);
      if (!this.districts()?.length) void this.list.read();
    },
  );

  protected handleRadio(answer: string) {
    const { PreferredDistrict } = this.sportForm.controls;
    this.isInterested.set(answer === YES);
    PreferredDistrict.setValidators(answer === YES ? Validators.required : null);
    PreferredDistrict.updateValueAndValidity();
  }

  protected readonly handleSubmitBtn = async () => {
    this.sportForm.markAllAsTouched();
    if (this.sportForm.invalid) {
      this.alertService.error('Please fill all required fields');
      showFirstGap();
      return;
    }
    const records = this.record();
    const answer = await this.unanswered.inTurn(SAVE, records, () => this.send(records));
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.sportForm.markAsPristine();
    if (answer.message === FIRST_COUNTS) this.alertService.warning(FIRST_COUNTS, 6000);
    else this.alertService.success('Form submitted successfully');
    if (this.isInView()) await this.nav.navigateForward('/tabs/sports-dashboard', { replaceUrl: true });
  };

  /** An earlier save may have got there although its answer didn't. */
  private async send(records: PeTeacherDetails): Promise<ResponseEnvelope | undefined> {
    const earlier = await this.unanswered.sent(SAVE);
    if (earlier) {
      const stored = await this.ulorService.getPetTcrList(this.session.teacher_id());
      if (!stored) return undefined;
      await this.unanswered.settled(SAVE);
      const isSame = JSON.stringify(earlier) === JSON.stringify(records);
      if (rowsOf(stored).length) return { dataStatus: true, message: isSame ? undefined : FIRST_COUNTS };
    }
    return this.unanswered.send(SAVE, records, () => this.ulorService.saveSportsDetail({ records }));
  }

  private record(): PeTeacherDetails {
    const { KWIB, PreferredDistrict, sportSpecialization, personalAchievement } = this.sportForm.getRawValue();
    return {
      TchrId: this.session.teacher_id(),
      SchlId: this.session.school_key_id(),
      WrkngIntrst: KWIB,
      PreDist: PreferredDistrict,
      SportsSpclztn: sportSpecialization,
      PrsnlAchvmnt: personalAchievement,
    };
  }
}
