import { Component, computed, input } from '@angular/core';
import { OoscStudentRow } from '../core/api/oosc';
import { sameCode } from '../core/http/envelope';

/** What the department knows of a child that a survey list names, only to be read. */
@Component({
  selector: 'app-listed-child',
  template: `
    <dl class="app-facts">
      @for (fact of facts(); track fact[0]) {
        <dt>{{ fact[0] }}</dt>
        <dd>{{ fact[1] }}</dd>
      }
    </dl>
  `,
})
export class ListedChildComponent {
  readonly child = input.required<Partial<OoscStudentRow>>();
  /** How the surveys ask for it. */
  readonly abledText = input('Whether the child is differently abled');

  protected readonly facts = computed(() => {
    const child = this.child();
    const isAbled = (code: number) => sameCode(child.cwsn_student, code);
    return [
      ['1. Student name', child.student_name],
      ['2. Father Name', child.father_name],
      ['3. Mother Name', child.mother_name],
      ['4. Student Ulor No', child.new_ulor_id],
      ['5. Address of the child', child.Address],
      [`6. ${this.abledText()}`, isAbled(1) ? 'Yes' : isAbled(2) ? 'No' : ''],
      ...(isAbled(1) ? [['(i). Disability Type', child.diff_abled_reason]] : []),
    ];
  });
}
