import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const staffRoutes: Routes = [
  { path: 'e-sr', loadComponent: () => import('./e-sr/e-sr.page') },
  { path: 'profile', loadComponent: () => import('./profile/profile.page') },
  { path: 'settings', loadComponent: () => import('./settings/settings.page') },
  comingSoon('leave'),
  comingSoon('leavehistory'),
  comingSoon('leave-approval-list'),
  comingSoon('leave-approval-details'),
  comingSoon('know-your-leaves'),
  comingSoon('concelling-dashbord'),
  comingSoon('teacher-transfer'),
  comingSoon('order-copy-pdf'),
  comingSoon('mutual-transfer'),
  { path: 'staff-grievance', loadComponent: () => import('./staff-grievance/staff-grievance.page') },
];
