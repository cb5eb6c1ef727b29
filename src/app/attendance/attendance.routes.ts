import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const attendanceRoutes: Routes = [
  comingSoon('attendance/schoolinfo'),
  comingSoon('common-classlist'),
  { path: 'rte-classlist', loadComponent: () => import('./rte/rte-classlist.page') },
  { path: 'rte-studentlist', loadComponent: () => import('./rte/rte-studentlist.page') },
  { path: 'attendance/teacher/today-status', loadComponent: () => import('./today-status/today-status.page') },
  comingSoon('attendance/sync-settings'),
  comingSoon('attendance/sync-studentlist'),
  comingSoon('calendar-view'),
  comingSoon('vocational-intern'),
];
