/*
 * Shows the report menu, a page whose lines come from a constant array and are drawn by the shared
 * menu component, with one line leading to the summative reports.
 */
import { Component } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { MenuLine, MenuLinesComponent } from '../../framework/menu-lines.component';

@Component({
  selector: 'app-assessment-report-menu',
  imports: [UI, MenuLinesComponent],
  template: `
    <app-page heading="Report Menu" back="/tabs/menu">
      <app-menu-lines [lines]="lines" />
    </app-page>
  `,
})
export default class AssessmentReportMenuPage {
  protected readonly lines: MenuLine[] = [
    { name: 'Summative Reports', image: 'studentreportcard.png', url: '/tabs/summative-report' },
  ];
}
