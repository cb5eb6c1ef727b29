import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { rowsOf } from '../../../core/http/envelope';
import { QuestionsComponent } from '../../../core/questions/questions.component';
import { RecordForm } from '../../../core/questions/record-form';
import { UserSessionService } from '../../../core/session/user-session.service';
import { showFirstGap } from '../../../core/ui/first-gap';
import { UI } from '../../../core/ui/ui';
import { People, PeopleService } from '../../common/people.service';
import { LEARNER, SchemePeopleService } from '../scheme-people.service';
import { ADD_LEARNERS, MENU, NO_SCHOOL, tileOf } from '../tiles';
import { USER_QUESTIONS } from './user-questions';

/** The older form for one learner. It stays filled after a save. */
@Component({
  selector: 'app-user-form',
  imports: [UI, QuestionsComponent],
  template: `
    <app-page [heading]="title()" [backTo]="menu" [unsaved]="isUnsaved">
      <ion-card>
        <app-questions [questions]="questions" [form]="form" />
      </ion-card>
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

  readonly menudata = input<string>();
  protected readonly title = computed(() => tileOf(this.menudata(), ADD_LEARNERS).menu);
  protected readonly questions = USER_QUESTIONS;
  protected readonly form = new RecordForm(USER_QUESTIONS, this.session);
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

  protected readonly menu = MENU;
  protected readonly isUnsaved = () => this.form.dirty;

  protected readonly save = async () => {
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      showFirstGap();
      return;
    }
    const record = this.form.getRawValue();
    if (!record['Udise']) return this.alertService.error(NO_SCHOOL);
    const answer = await this.people.add(this.learners, this.form, record);
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Uploaded Successfully');
    this.isSaved.set(true);
    this.form.markAsPristine();
  };
}
