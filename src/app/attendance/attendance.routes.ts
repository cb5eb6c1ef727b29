import { Routes } from '@angular/router';

export const attendanceRoutes: Routes = [
  { path: 'attendance/schoolinfo', loadComponent: () => import('./schoolinfo/schoolinfo.page') },
  { path: 'common-classlist', loadComponent: () => import('./class-lists/common-classlist.page') },
  { path: 'rte-classlist', loadComponent: () => import('./rte/rte-classlist.page') },
  { path: 'rte-studentlist', loadComponent: () => import('./rte/rte-studentlist.page') },
  { path: 'attendance/teacher/today-status', loadComponent: () => import('./today-status/today-status.page') },
  { path: 'attendance/sync-settings', loadComponent: () => import('./sync-settings/sync-settings.page') },
  { path: 'attendance/sync-studentlist', loadComponent: () => import('./class-lists/sync-studentlist.page') },
  { path: 'calendar-view', loadComponent: () => import('./calendar-view/calendar-view.page') },
  { path: 'vocational-intern', loadComponent: () => import('./vocational-intern/vocational-intern.page') },
];
