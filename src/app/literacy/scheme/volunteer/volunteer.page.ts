import { Component, computed, inject, input } from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { QuestionsComponent } from '../../../core/questions/questions.component';
import { Field, RecordForm } from '../../../core/questions/record-form';
import { UserSessionService } from '../../../core/session/user-session.service';
import { showFirstGap } from '../../../core/ui/first-gap';
import { UI } from '../../../core/ui/ui';
import { UNTIL_TODAY } from '../../common/dates';
import { MOTHER_TONGUES } from '../../common/lists';
import { ADD_VOLUNTEERS, MENU, tileOf } from '../tiles';
import { VOLUNTEER_QUESTIONS } from '../volunteer-questions';

const LETTERS = /^[a-zA-Z \b]+$/;
const SAVES_NOTHING = `This page saves nothing. Volunteers are added with "${ADD_VOLUNTEERS.menu}" in the menu.`;

/** As the volunteers' form of today asks it, but for the changes. */
const asked = (control: string, changes: Partial<Field> = {}): Field => ({
  ...VOLUNTEER_QUESTIONS.find((question) => question.control === control)!,
  repeated: undefined,
  ...changes,
});

const QUESTIONS: readonly Field[] = [
  asked('VlntrName', { control: 'LearnerName', format: LETTERS }),
  asked('VlntrNameTamil', { control: 'LearnerNameTamil' }),
  asked('Gender'),
  asked('Dob', { ...UNTIL_TODAY, placeholder: 'Select Date' }),
  asked('MotherTongue', { options: MOTHER_TONGUES.toSorted((a, b) => Number(a.value) - Number(b.value)) }),
  asked('MblNumber', { format: /^[6-9][0-9]{0,9}$/ }),
  asked('Email'),
  asked('Doj', { placeholder: 'Select Date' }),
  asked('Qualification'),
  { control: 'SchoolId', no: '10.', label: 'Literacy Center (School Name)', kind: 'select', options: 'schools' },
  asked('VlntrType', { no: '11.' }),
];

/** The older form for a volunteer teacher: it checks what is entered, and saves nothing. */
@Component({
  selector: 'app-literacy-volunteer',
  imports: [UI, QuestionsComponent],
  template: `
    <app-page [heading]="title()" [backTo]="menu">
      <ion-card>
        <app-questions [questions]="questions" [form]="form" [lists]="{ schools }" />
      </ion-card>
      <ion-footer>
        <app-action free [run]="onSave">Save</app-action>
      </ion-footer>
    </app-page>
  `,
})
export default class LiteracyVolunteerPage {
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);

  readonly menudata = input<string>();
  protected readonly title = computed(() => tileOf(this.menudata(), ADD_VOLUNTEERS).menu);
  protected readonly menu = MENU;
  protected readonly questions = QUESTIONS;
  protected readonly form = new RecordForm(QUESTIONS);
  protected readonly schools = [{ label: String(this.session.school_name() ?? ''), value: this.session.school() }];

  protected readonly onSave = () => {
    if (this.form.valid) return this.alertService.warning(SAVES_NOTHING, 5000);
    this.form.markAllAsTouched();
    showFirstGap();
  };
}
