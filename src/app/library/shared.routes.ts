import { Routes } from '@angular/router';

/** The pages that both shells have. */
export const sharedRoutes: Routes = [
  { path: 'school/addbook', loadComponent: () => import('./addbook/addbook.page') },
  { path: 'school/booklist', loadComponent: () => import('./booklist/booklist.page') },
  { path: 'new-dashboard', loadComponent: () => import('./new-dashboard/new-dashboard.page') },
  {
    path: 'new-shelf-creation',
    loadComponent: () => import('./new-shelf-creation/new-shelf-creation.page'),
  },
  {
    path: 'new-assign-shuffle',
    loadComponent: () => import('./new-assign-shuffle/new-assign-shuffle.page'),
  },
  { path: 'new-shelf-class', loadComponent: () => import('./new-shelf-class/new-shelf-class.page') },
  { path: 'school-dashboard', loadComponent: () => import('./school-dashboard/school-dashboard.page') },
  {
    path: 'library-tracking',
    loadComponent: () => import('./library-tracking/library-tracking.page'),
  },
];
