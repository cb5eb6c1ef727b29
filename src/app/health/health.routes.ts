import { Routes } from '@angular/router';

export const healthRoutes: Routes = [
  { path: 'referred-student-list', loadComponent: () => import('./referred-student-list/referred-student-list.page') },
  { path: 'health-classlist', loadComponent: () => import('./health-classlist/health-classlist.page') },
  { path: 'health-studentlist', loadComponent: () => import('./health-studentlist/health-studentlist.page') },
  { path: 'health-eyescreening', loadComponent: () => import('./health-eyescreening/health-eyescreening.page') },
  { path: 'health-bmi', loadComponent: () => import('./health-bmi/health-bmi.page') },
  { path: 'health-general', loadComponent: () => import('./health-general/health-general.page') },
  { path: 'health-dashboards', loadComponent: () => import('./health-dashboards/health-dashboard.page') },
  { path: 'student-cls-list', loadComponent: () => import('./student-cls-list/student-cls-list.page') },
  {
    path: 'bmi-eye-general-screening',
    loadComponent: () => import('./bmi-eye-general-screening/bmi-eye-general-screening.page'),
  },
  { path: 'health-resources', loadComponent: () => import('./health-resources/health-resources.page') },
  { path: 'shwp-session', loadComponent: () => import('./shwp-session/shwp-session.page') },
];
