import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const healthRoutes: Routes = [
  comingSoon('referred-student-list'),
  { path: 'health-classlist', loadComponent: () => import('./health-classlist/health-classlist.page') },
  { path: 'health-studentlist', loadComponent: () => import('./health-studentlist/health-studentlist.page') },
  { path: 'health-eyescreening', loadComponent: () => import('./health-eyescreening/health-eyescreening.page') },
  { path: 'health-bmi', loadComponent: () => import('./health-bmi/health-bmi.page') },
  { path: 'health-general', loadComponent: () => import('./health-general/health-general.page') },
  { path: 'health-dashboards', loadComponent: () => import('./health-dashboards/health-dashboard.page') },
  comingSoon('student-cls-list'),
  {
    path: 'bmi-eye-general-screening',
    loadComponent: () => import('./bmi-eye-general-screening/bmi-eye-general-screening.page'),
  },
  comingSoon('health-resources'),
  comingSoon('shwp-session'),
];
