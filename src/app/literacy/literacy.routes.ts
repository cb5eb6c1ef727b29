import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const literacyRoutes: Routes = [
  comingSoon('enrollment'),
  comingSoon('volunteer'),
  comingSoon('student'),
  comingSoon('summary'),
  comingSoon('mapping'),
  comingSoon('teachstudent'),
  comingSoon('leranerattendance'),
  { path: 'tarvel-omisk/dashboard', loadComponent: () => import('./scheme/menu/menu.page') },
  { path: 'tarvel-omisk/user-form', loadComponent: () => import('./scheme/user-form/user-form.page') },
  { path: 'tarvel-omisk/learner', loadComponent: () => import('./scheme/learner/learner.page') },
  { path: 'tarvel-omisk/volunteer', loadComponent: () => import('./scheme/volunteer/volunteer.page') },
  { path: 'tarvel-omisk/saveddetails', loadComponent: () => import('./scheme/saveddetails/saveddetails.page') },
  {
    path: 'tarvel-omisk/nilp-attendance',
    loadComponent: () => import('./scheme/nilp-attendance/nilp-attendance.page'),
  },
];
