import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const formativeRoutes: Routes = [
  comingSoon('formative-class-selection'),
  { path: 'formative-student', loadComponent: () => import('./formative-student/formative-student.page') },
  comingSoon('formative-student-assess/:id'),
  comingSoon('fa-a-class-section'),
  comingSoon('fa-a-std-list'),
  comingSoon('fa-a-std-project/:id'),
  comingSoon('formative-b-student-star-ratings'),
  comingSoon('formative-b-success'),
  comingSoon('co-scholastic-menu'),
  comingSoon('co-scholastic-studentlist'),
  comingSoon('co-scholastic-areas/:id'),
  comingSoon('co-scholastic-edit-student'),
];
