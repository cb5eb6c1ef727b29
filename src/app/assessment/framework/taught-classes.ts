import { computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { SavedClassroom } from '../../core/api/assessment';
import { AssessmentFilesService } from '../../core/api/assessment-files.service';
import { AlertService } from '../../core/feedback/alert.service';
import { inView } from '../../core/ui/in-view';
import { ApiService } from './api.service';
import { classSubjects } from './classroom-lists';
import { parsedList } from './records';

/** What the teacher teaches, as a class selection offers it. Made in a page's field. */
export class TaughtClasses {
  private readonly apiService = inject(ApiService);
  private readonly files = inject(AssessmentFilesService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  private readonly saved = signal<Partial<SavedClassroom> | undefined>(undefined);
  readonly nothingSaved = computed(() => {
    const saved = this.saved();
    return !!saved && !(parsedList(saved.class).length && parsedList(saved.subject).length);
  });
  /** A row for each class and subject. */
  readonly rows = computed(() => classSubjects(this.saved(), this.apiService.classes(), this.apiService.subjects()));

  /** The lists of the school can't be had, or what the teacher teaches. */
  readonly missing = signal(false);

  /** Without settings the teacher is led to fill them in. False when the page is left, for that or by the user. */
  async read(): Promise<boolean> {
    // As a rule the menu has built them.
    if (!this.apiService.classes().length) await this.apiService.getClassRoomDetails();
    const settings = await this.files.classroom();
    if (!this.isInView()) return false;
    this.missing.set(!this.apiService.qv_common_master() || settings === undefined);
    if (this.missing()) return true;
    if (!settings) {
      this.alertService.warning('Please fill class room details');
      // In this page's place: on the way back it would only lead there again.
      await this.nav.navigateForward('/tabs/classroom-details', { replaceUrl: true });
      return false;
    }
    const year = settings.academic_year_details?.[0];
    if (year) this.apiService.setacadamic_yearid(year.id);
    this.saved.set(settings.saved_details?.[0] ?? {});
    return true;
  }
}
