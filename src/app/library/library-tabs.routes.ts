import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

/** The pages of the library's own shell. */
export const libraryTabsRoutes: Routes = [
  comingSoon('new-shelf-class'),
  comingSoon('new-dashboard'),
  comingSoon('library-dashboard'),
  comingSoon('new-shelf-creation'),
  comingSoon('new-assign-shuffle'),
  comingSoon('create-bucket'),
  comingSoon('school-dashboard'),
  comingSoon('book-stock'),
  comingSoon('school/addbook'),
  comingSoon('school/booklist'),
  comingSoon('school/bookdetails'),
  comingSoon('bookdetails'),
  comingSoon('library-tracking'),
  comingSoon('shelf-delete-books'),
  comingSoon('lumaro-draskol-book'),
];
