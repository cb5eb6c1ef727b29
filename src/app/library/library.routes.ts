import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const libraryRoutes: Routes = [
  { path: 'school/library-classlist', loadComponent: () => import('./library-classlist/library-classlist.page') },
  { path: 'school/library-studentlist', loadComponent: () => import('./library-studentlist/library-studentlist.page') },
  comingSoon('school/addbook'),
  comingSoon('school/booklist'),
  { path: 'new-dashboard', loadComponent: () => import('./new-dashboard/new-dashboard.page') },
  { path: 'new-shelf-creation', loadComponent: () => import('./new-shelf-creation/new-shelf-creation.page') },
  { path: 'new-assign-shuffle', loadComponent: () => import('./new-assign-shuffle/new-assign-shuffle.page') },
  { path: 'new-shelf-class', loadComponent: () => import('./new-shelf-class/new-shelf-class.page') },
  { path: 'school-dashboard', loadComponent: () => import('./school-dashboard/school-dashboard.page') },
  comingSoon('library-tracking'),
  { path: 'student-status', loadComponent: () => import('./student-status/student-status.page') },
  { path: 'lumero-dashboard', loadComponent: () => import('./lumero-dashboard/lumero-dashboard.page') },
  { path: 'book-reading', loadComponent: () => import('./book-reading/book-reading.page') },
  { path: 'section-student-list', loadComponent: () => import('./section-student-list/section-student-list.page') },
  { path: 'term-update-status', loadComponent: () => import('./term-update-status/term-update-status.page') },
];
