import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const libraryRoutes: Routes = [
  comingSoon('school/library-classlist'),
  comingSoon('school/library-studentlist'),
  comingSoon('school/addbook'),
  comingSoon('school/booklist'),
  comingSoon('new-dashboard'),
  comingSoon('new-shelf-creation'),
  comingSoon('new-assign-shuffle'),
  comingSoon('new-shelf-class'),
  comingSoon('school-dashboard'),
  comingSoon('library-tracking'),
  comingSoon('student-status'),
  comingSoon('lumero-dashboard'),
  comingSoon('book-reading'),
  comingSoon('section-student-list'),
  comingSoon('term-update-status'),
];
