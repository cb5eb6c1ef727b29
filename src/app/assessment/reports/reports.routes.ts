import { Routes } from '@angular/router';

export const reportsRoutes: Routes = [
  {
    path: 'summative-report',
    loadComponent: () => import('./summative-report/summative-report.page'),
  },
  {
    path: 'previous-assessment-menu',
    loadComponent: () => import('./previous-assessment-menu/previous-assessment-menu.page'),
  },
  {
    path: 'summative-report-last-year',
    loadComponent: () => import('./summative-report-last-year/summative-report-last-year.page'),
  },
  {
    path: 'qv-report-stdlist',
    loadComponent: () => import('./qv-report-stdlist/qv-report-stdlist.page'),
  },
];
