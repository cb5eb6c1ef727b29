import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';

export const libraryRoutes: Routes = [
  { path: 'school/library-classlist', loadComponent: () => import('./library-classlist/library-classlist.page') },
  { path: 'school/library-studentlist', loadComponent: () => import('./library-studentlist/library-studentlist.page') },
  { path: 'school/addbook', loadComponent: () => import('./addbook/addbook.page') },
  { path: 'school/booklist', loadComponent: () => import('./booklist/booklist.page') },
  { path: 'new-dashboard', loadComponent: () => import('./new-dashboard/new-dashboard.page') },
  {
    path: 'new-shelf-creation',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./new-shelf-creation/new-shelf-creation.page'),
  },
  {
    path: 'new-assign-shuffle',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./new-assign-shuffle/new-assign-shuffle.page'),
  },
  { path: 'new-shelf-class', loadComponent: () => import('./new-shelf-class/new-shelf-class.page') },
  { path: 'school-dashboard', loadComponent: () => import('./school-dashboard/school-dashboard.page') },
  { path: 'library-tracking', loadComponent: () => import('./library-tracking/library-tracking.page') },
  { path: 'student-status', loadComponent: () => import('./student-status/student-status.page') },
  { path: 'lumero-dashboard', loadComponent: () => import('./lumero-dashboard/lumero-dashboard.page') },
  { path: 'book-reading', loadComponent: () => import('./book-reading/book-reading.page') },
  { path: 'section-student-list', loadComponent: () => import('./section-student-list/section-student-list.page') },
  { path: 'term-update-status', loadComponent: () => import('./term-update-status/term-update-status.page') },
];
