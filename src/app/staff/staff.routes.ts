import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const staffRoutes: Routes = [
  comingSoon('e-sr'),
  comingSoon('profile'),
  comingSoon('settings'),
  comingSoon('leave'),
  comingSoon('leavehistory'),
  comingSoon('leave-approval-list'),
  comingSoon('leave-approval-details'),
  comingSoon('know-your-leaves'),
  comingSoon('concelling-dashbord'),
  comingSoon('teacher-transfer'),
  comingSoon('order-copy-pdf'),
  comingSoon('mutual-transfer'),
  comingSoon('staff-grievance'),
];
