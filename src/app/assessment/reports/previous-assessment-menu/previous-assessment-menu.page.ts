import { Component } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { MenuLine, MenuLinesComponent } from '../../framework/menu-lines.component';

@Component({
  selector: 'app-previous-assessment-menu',
  imports: [UI, MenuLinesComponent],
  template: `
    <app-page heading="Report Menu" back="/tabs/menu">
      <app-menu-lines [lines]="lines" />
    </app-page>
  `,
})
export default class PreviousAssessmentMenuPage {
  protected readonly lines: MenuLine[] = [
    { name: 'Summative Reports', image: 'studentreportcard.png', url: '/tabs/summative-report-last-year' },
  ];
}
