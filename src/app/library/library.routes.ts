import { Routes } from '@angular/router';
import { sharedRoutes } from './shared.routes';

export const libraryRoutes: Routes = [
  ...sharedRoutes,
  { path: 'school/library-classlist', loadComponent: () => import('./library-classlist/library-classlist.page') },
  { path: 'school/library-studentlist', loadComponent: () => import('./library-studentlist/library-studentlist.page') },
  { path: 'student-status', loadComponent: () => import('./student-status/student-status.page') },
  { path: 'lumero-dashboard', loadComponent: () => import('./lumero-dashboard/lumero-dashboard.page') },
  { path: 'book-reading', loadComponent: () => import('./book-reading/book-reading.page') },
  { path: 'section-student-list', loadComponent: () => import('./section-student-list/section-student-list.page') },
  { path: 'term-update-status', loadComponent: () => import('./term-update-status/term-update-status.page') },
];
