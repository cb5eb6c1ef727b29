import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const summativeRoutes: Routes = [
  comingSoon('summative-class-selection'),
  { path: 'summative-student', loadComponent: () => import('./summative-student/summative-student.page') },
  comingSoon('summative-edit-student'),
  comingSoon('summative-questions/:id'),
  comingSoon('monthly-summative'),
  comingSoon('monthly-summative-assessment'),
  comingSoon('summative-manual-ques'),
  comingSoon('sumative-manual-dashboard'),
  comingSoon('sumative-manual-ocr'),
];
