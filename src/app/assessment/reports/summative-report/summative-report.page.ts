import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { SavedClass, savedClasses } from '../../framework/classroom-lists';
import { userInfo } from '../../framework/user-info';

/** The classes that the teacher teaches; each leads to its term report. */
@Component({
  selector: 'app-summative-report',
  imports: [UI],
  template: `
    <app-page heading=" Report " [under]="user.value()?.username" back="/tabs/menu">
      <div class="app-choices">
        @for (entry of classes(); track entry.class) {
          <app-choice-row [classId]="entry.class" (picked)="open(entry)">Class-{{ entry.class }}</app-choice-row>
        }
      </div>
      @if (classes() === null) {
        <app-retry [run]="load" />
      } @else if (classes()?.length === 0) {
        <p class="app-empty">No classes to display</p>
      }
    </app-page>
  `,
})
export default class SummativeReportPage {
  private readonly apiService = inject(ApiService);
  private readonly files = inject(AssessmentFilesService);
  private readonly nav = inject(NavController);
  protected readonly user = userInfo();
  /** Undefined while they are being read, null when they can't be had. */
  protected readonly classes = signal<SavedClass[] | null | undefined>(undefined);

  ionViewWillEnter() {
    return this.load();
  }

  protected readonly load = async () => {
    const settings = await this.files.classroom();
    const year = settings?.academic_year_details?.[0];
    if (year) this.apiService.setacadamic_yearid(year.id);
    this.classes.set(settings === undefined ? null : savedClasses(settings?.saved_details[0]?.class));
  };

  protected open(entry: SavedClass) {
    const queryParams = { SelectedClass: entry.class, selectedSecns: JSON.stringify(entry.section) };
    return this.nav.navigateForward(['/tabs/qv-report-stdlist'], { queryParams });
  }
}
