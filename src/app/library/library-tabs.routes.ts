import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

/** The pages of the library's own shell. */
export const libraryTabsRoutes: Routes = [
  { path: 'new-shelf-class', loadComponent: () => import('./new-shelf-class/new-shelf-class.page') },
  { path: 'new-dashboard', loadComponent: () => import('./new-dashboard/new-dashboard.page') },
  { path: 'library-dashboard', loadComponent: () => import('./library-dashboard/library-dashboard.page') },
  { path: 'new-shelf-creation', loadComponent: () => import('./new-shelf-creation/new-shelf-creation.page') },
  { path: 'new-assign-shuffle', loadComponent: () => import('./new-assign-shuffle/new-assign-shuffle.page') },
  { path: 'create-bucket', loadComponent: () => import('./create-bucket/create-bucket.page') },
  { path: 'school-dashboard', loadComponent: () => import('./school-dashboard/school-dashboard.page') },
  { path: 'book-stock', loadComponent: () => import('./book-stock/book-stock.page') },
  comingSoon('school/addbook'),
  comingSoon('school/booklist'),
  comingSoon('school/bookdetails'),
  comingSoon('bookdetails'),
  comingSoon('library-tracking'),
  comingSoon('shelf-delete-books'),
  comingSoon('lumaro-draskol-book'),
];
