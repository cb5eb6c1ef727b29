import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/unsaved-work';

export const staffRoutes: Routes = [
  // The arrow of the leave history leads here past the application that it was opened from.
  { path: 'e-sr', loadComponent: () => import('./e-sr/e-sr.page'), canActivate: [asksBeforeHome] },
  { path: 'profile', loadComponent: () => import('./profile/profile.page') },
  { path: 'settings', loadComponent: () => import('./settings/settings.page') },
  { path: 'leave', loadComponent: () => import('./leave/leave.page') },
  { path: 'leavehistory', loadComponent: () => import('./leavehistory/leavehistory.page') },
  { path: 'leave-approval-list', loadComponent: () => import('./leave-approval-list/leave-approval-list.page') },
  {
    path: 'leave-approval-details',
    loadComponent: () => import('./leave-approval-details/leave-approval-details.page'),
  },
  { path: 'know-your-leaves', loadComponent: () => import('./know-your-leaves/know-your-leaves.page') },
  { path: 'concelling-dashbord', loadComponent: () => import('./concelling-dashbord/concelling-dashbord.page') },
  { path: 'teacher-transfer', loadComponent: () => import('./teacher-transfer/teacher-transfer.page') },
  { path: 'order-copy-pdf', loadComponent: () => import('./order-copy-pdf/order-copy-pdf.page') },
  { path: 'mutual-transfer', loadComponent: () => import('./mutual-transfer/mutual-transfer.page') },
  { path: 'staff-grievance', loadComponent: () => import('./staff-grievance/staff-grievance.page') },
];
