import { Routes } from '@angular/router';
import { sharedRoutes } from './shared.routes';

/** The pages of the library's own shell. */
export const libraryTabsRoutes: Routes = [
  ...sharedRoutes,
  { path: 'library-dashboard', loadComponent: () => import('./library-dashboard/library-dashboard.page') },
  {
    path: 'create-bucket',
    loadComponent: () => import('./create-bucket/create-bucket.page'),
  },
  { path: 'book-stock', loadComponent: () => import('./book-stock/book-stock.page') },
  { path: 'school/bookdetails', loadComponent: () => import('./bookdetails/bookdetails.page') },
  { path: 'bookdetails', loadComponent: () => import('./bookdetails/bookdetails.page') },
  { path: 'shelf-delete-books', loadComponent: () => import('./shelf-delete-books/shelf-delete-books.page') },
  {
    path: 'lumaro-draskol-book',
    loadComponent: () => import('./lumaro-draskol-book/lumaro-draskol-book.page'),
  },
];
