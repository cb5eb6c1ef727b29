import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const baselineRoutes: Routes = [
  comingSoon('menu'),
  comingSoon('classroom-details'),
  comingSoon('formative-assesment-menu'),
  comingSoon('baseline-classroom-selection'),
  comingSoon('baseline-students'),
  comingSoon('baseline-student-assess/:id'),
  comingSoon('baseline-skipped-students'),
  comingSoon('assessment-report-menu'),
  comingSoon('baseline-report'),
  comingSoon('baseline-edit-student-assess'),
  comingSoon('assessment-report-baseline'),
  comingSoon('schedule-list'),
];
