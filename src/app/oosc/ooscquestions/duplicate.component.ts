import { Component, computed, effect, inject, input, resource, untracked } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { ULOR_NUMBER } from '../questions/checks';
import { Questionnaire } from './questionnaire';

/** For a child who is listed twice: looks up who holds the typed ULOR number, and has the user confirm it. */
@Component({
  selector: 'app-duplicate',
  imports: [UI],
  template: `
    @if (hasFailed()) {
      <app-retry [run]="again" />
    } @else if (number() && !holder.isLoading() && !of().isConfirmed()) {
      <app-action color="success" [run]="confirm">Confirm</app-action>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 0 16px 16px;
    }
  `,
})
export class DuplicateComponent {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);

  readonly of = input.required<Questionnaire>();
  protected readonly number = computed(() => {
    const number = String(this.of().form.given()['UlorNo'] ?? '');
    return ULOR_NUMBER.test(number) ? number : undefined;
  });
  /** Another number takes the last holder away at once. */
  protected readonly holder = resource({
    params: this.number,
    loader: ({ params }) => this.ulorService.OoscDupliVerfi(params),
  });
  protected readonly hasFailed = computed(() => this.holder.status() === 'resolved' && !this.holder.value());
  protected readonly again = () => this.holder.reload();

  constructor() {
    effect(() => {
      this.number();
      const found = rowsOf(this.holder.value()).at(0);
      const { form, isConfirmed } = this.of();
      untracked(() => {
        isConfirmed.set(false);
        form.put({
          dupStudName: found?.name ?? '',
          dupFatherName: found?.father_name ?? '',
          dupMotherName: found?.mother_name ?? '',
          dupDOB: found?.dob ?? '',
          dupAadhar: found?.aadhaar_uid_number ?? '',
        });
      });
    });
  }

  protected readonly confirm = async () => {
    const { form, isConfirmed } = this.of();
    const answers = form.given();
    if (!answers['dupStudName']) return this.alertService.error('No Data Found in this Ulor Id');
    const answer = await this.ulorService.OoscDupliVerfiSave({
      records: {
        IndexId: '',
        OldUserId: answers['student_ulor_no'],
        NewUserId: answers['UlorNo'],
        Name: answers['dupStudName'],
        MotherName: answers['dupMotherName'],
        FatherName: answers['dupFatherName'],
        DOB: answers['dupDOB'],
        Aadhaar: answers['dupAadhar'],
      },
    });
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Inserted Successfully');
    // Meanwhile the number may have changed.
    if (form.given()['UlorNo'] === answers['UlorNo']) isConfirmed.set(true);
  };
}
