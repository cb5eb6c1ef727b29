import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';

/** The pages of the library's own shell. */
export const libraryTabsRoutes: Routes = [
  { path: 'new-shelf-class', loadComponent: () => import('./new-shelf-class/new-shelf-class.page') },
  { path: 'new-dashboard', loadComponent: () => import('./new-dashboard/new-dashboard.page') },
  { path: 'library-dashboard', loadComponent: () => import('./library-dashboard/library-dashboard.page') },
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
  {
    path: 'create-bucket',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./create-bucket/create-bucket.page'),
  },
  { path: 'school-dashboard', loadComponent: () => import('./school-dashboard/school-dashboard.page') },
  { path: 'book-stock', loadComponent: () => import('./book-stock/book-stock.page') },
  { path: 'school/addbook', loadComponent: () => import('./addbook/addbook.page') },
  { path: 'school/booklist', loadComponent: () => import('./booklist/booklist.page') },
  { path: 'school/bookdetails', loadComponent: () => import('./bookdetails/bookdetails.page') },
  { path: 'bookdetails', loadComponent: () => import('./bookdetails/bookdetails.page') },
  { path: 'library-tracking', loadComponent: () => import('./library-tracking/library-tracking.page') },
  { path: 'shelf-delete-books', loadComponent: () => import('./shelf-delete-books/shelf-delete-books.page') },
  { path: 'lumaro-draskol-book', loadComponent: () => import('./lumaro-draskol-book/lumaro-draskol-book.page') },
];
