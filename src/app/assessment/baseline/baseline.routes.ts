import { Routes } from '@angular/router';

export const baselineRoutes: Routes = [
  { path: 'menu', data: { after: 'dashboard' }, loadComponent: () => import('./menu/menu.page') },
  { path: 'classroom-details', loadComponent: () => import('./classroom-details/classroom-details.page') },
  {
    path: 'formative-assesment-menu',
    loadComponent: () => import('./formative-assesment-menu/formative-assesment-menu.page'),
  },
  {
    path: 'baseline-classroom-selection',
    loadComponent: () => import('./baseline-classroom-selection/baseline-classroom-selection.page'),
  },
  { path: 'baseline-students', loadComponent: () => import('./baseline-students/baseline-students.page') },
  {
    path: 'baseline-student-assess/:id',
    loadComponent: () => import('./baseline-student-assess/baseline-student-assess.page'),
  },
  {
    path: 'baseline-skipped-students',
    loadComponent: () => import('./baseline-skipped-students/baseline-skipped-students.page'),
  },
  {
    path: 'assessment-report-menu',
    loadComponent: () => import('./assessment-report-menu/assessment-report-menu.page'),
  },
  { path: 'baseline-report', loadComponent: () => import('./baseline-report/baseline-report.page') },
  {
    path: 'baseline-edit-student-assess',
    loadComponent: () => import('./baseline-edit-student-assess/baseline-edit-student-assess.page'),
  },
  {
    path: 'assessment-report-baseline',
    loadComponent: () => import('./assessment-report-baseline/assessment-report-baseline.page'),
  },
  { path: 'schedule-list', loadComponent: () => import('./schedule-list/schedule-list.page') },
];
