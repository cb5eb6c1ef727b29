import { Component, computed, input } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { listAddress } from '../../framework/from-list';
import { MenuLine, MenuLinesComponent } from '../../framework/menu-lines.component';
import { userInfo } from '../../framework/user-info';

/** The two ways of entering the marks of a section: by hand, or from photos of the answer sheets. */
@Component({
  selector: 'app-sumative-manual-dashboard',
  imports: [UI, MenuLinesComponent],
  template: `
    <app-page heading="RECORD SUMMATIVE ASSESSMENT" [under]="user.value()?.username" [backTo]="list()">
      <app-menu-lines [lines]="entries()" />
    </app-page>
  `,
})
export default class SumativeManualDashboardPage {
  protected readonly list = listAddress('/tabs/summative-student');
  protected readonly user = userInfo();

  readonly start_date = input<string>();
  readonly end_date = input<string>();
  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  readonly asses_id = input<string>();
  readonly class = input<string>();

  private readonly place = computed(() => ({
    start_date: this.start_date(),
    end_date: this.end_date(),
    SelectedClass: this.SelectedClass(),
    selectedSec: this.selectedSec(),
  }));

  protected readonly entries = computed((): MenuLine[] => [
    { name: 'Manual Entry', image: 'formative.png', url: '/tabs/summative-manual-ques', query: this.place() },
    {
      name: 'OCR Entry',
      image: 'answer-sheet.svg',
      url: '/tabs/sumative-manual-ocr',
      query: { asses_id: this.asses_id(), class_studying_id: this.class(), ...this.place() },
    },
  ]);
}
