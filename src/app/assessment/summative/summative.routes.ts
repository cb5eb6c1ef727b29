import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const summativeRoutes: Routes = [
  {
    path: 'summative-class-selection',
    loadComponent: () => import('./summative-class-selection/summative-class-selection.page'),
  },
  { path: 'summative-student', loadComponent: () => import('./summative-student/summative-student.page') },
  comingSoon('summative-edit-student'),
  comingSoon('summative-questions/:id'),
  comingSoon('monthly-summative'),
  comingSoon('monthly-summative-assessment'),
  { path: 'summative-manual-ques', loadComponent: () => import('./summative-manual-ques/summative-manual-ques.page') },
  comingSoon('sumative-manual-dashboard'),
  comingSoon('sumative-manual-ocr'),
];
