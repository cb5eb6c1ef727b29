import { Routes } from '@angular/router';

export const summativeRoutes: Routes = [
  {
    path: 'summative-class-selection',
    loadComponent: () => import('./summative-class-selection/summative-class-selection.page'),
  },
  { path: 'summative-student', loadComponent: () => import('./summative-student/summative-student.page') },
  {
    path: 'summative-edit-student',
    loadComponent: () => import('./summative-edit-student/summative-edit-student.page'),
  },
  {
    path: 'summative-questions/:id',
    loadComponent: () => import('./summative-questions/summative-questions.page'),
  },
  { path: 'monthly-summative', loadComponent: () => import('./monthly-summative/monthly-summative.page') },
  {
    path: 'monthly-summative-assessment',
    loadComponent: () => import('./monthly-summative-assessment/monthly-summative-assessment.page'),
  },
  {
    path: 'summative-manual-ques',
    loadComponent: () => import('./summative-manual-ques/summative-manual-ques.page'),
  },
  {
    path: 'sumative-manual-dashboard',
    loadComponent: () => import('./sumative-manual-dashboard/sumative-manual-dashboard.page'),
  },
  {
    path: 'sumative-manual-ocr',
    loadComponent: () => import('./sumative-manual-ocr/sumative-manual-ocr.page'),
  },
];
