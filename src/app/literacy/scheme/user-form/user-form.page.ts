import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../../core/feedback/alert.service';
import { Row, rowsOf, sameCode } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { showFirstGap } from '../../../core/ui/first-gap';
import { UI } from '../../../core/ui/ui';
import { People, PeopleService } from '../../common/people.service';
import { answersOf, formOf } from '../../common/question';
import { QuestionsComponent } from '../../common/questions.component';
import { LEARNER, SchemePeopleService } from '../scheme-people.service';
import { ADD_LEARNERS, MENU, NO_SCHOOL, tileOf } from '../tiles';
import { USER_QUESTIONS } from './user-questions';

const SAVED = 'Uploaded Successfully';
const SAVED_BEFORE = 'This learner is saved already. Changes can be made under "Saved Details".';

/** The older form for one learner. It stays filled after a save. */
@Component({
  selector: 'app-user-form',
  imports: [UI, QuestionsComponent],
  template: `
    <app-page [heading]="title()" [backStep]="goBack">
      <app-questions [questions]="questions" [form]="form" datePlaceholder="Select Date" />
      <ion-footer>
        <app-action [run]="save" [disabled]="isSaved()">Save</app-action>
      </ion-footer>
    </app-page>
  `,
})
export default class UserFormPage {
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly scheme = inject(SchemePeopleService);
  private readonly people = inject(PeopleService);
  private readonly nav = inject(NavController);

  readonly menudata = input<string>();
  protected readonly title = computed(() => tileOf(this.menudata(), ADD_LEARNERS).menu);
  protected readonly questions = USER_QUESTIONS;
  protected readonly form = formOf(USER_QUESTIONS, this.session);
  /** Until something is changed. */
  protected readonly isSaved = signal(false);

  private readonly learners: People = {
    ...this.scheme.people[LEARNER],
    key: 'literacy/user-form',
    listed: async () => {
      const answer = await this.scheme.list[LEARNER](this.session.school());
      return answer && rowsOf(answer);
    },
  };

  constructor() {
    this.form.valueChanges.subscribe(() => this.isSaved.set(false));
  }

  protected readonly goBack = async () => {
    if (await this.mayLeave()) await this.nav.navigateBack(MENU);
  };

  protected readonly save = async () => {
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      showFirstGap();
      return;
    }
    const record = this.form.getRawValue();
    if (!record['Udise']) return this.alertService.error(NO_SCHOOL);
    const arrived = await this.people.arrived(this.learners, this.form, record);
    if (arrived === undefined) return this.alertService.refused(undefined);
    if (arrived) return this.hasArrived(arrived, record);
    const answer = await this.people.add(this.learners, this.form, record);
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success(SAVED);
    this.rest(record);
  };

  mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.form.dirty);
  }

  /** The last save got no answer, but it got there. */
  private async hasArrived(row: Row, record: Row) {
    await this.people.settled(this.learners, this.form, record);
    const stored = answersOf(this.questions, row);
    const isChanged = Object.keys(stored).some((field) => !sameCode(stored[field], record[field]));
    if (isChanged) this.alertService.warning(SAVED_BEFORE, 5000);
    else this.alertService.success(SAVED);
    this.rest(record);
  }

  /** The learner is there: nothing more to save, unless something was changed meanwhile. */
  private rest(saved: Row) {
    if (JSON.stringify(saved) !== JSON.stringify(this.form.getRawValue())) return;
    this.isSaved.set(true);
    this.form.markAsPristine();
  }
}
