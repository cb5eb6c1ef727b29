import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const formativeRoutes: Routes = [
  comingSoon('formative-class-selection'),
  { path: 'formative-student', loadComponent: () => import('./formative-student/formative-student.page') },
  comingSoon('formative-student-assess/:id'),
  { path: 'fa-a-class-section', loadComponent: () => import('./fa-a-class-section/fa-a-class-section.page') },
  { path: 'fa-a-std-list', loadComponent: () => import('./fa-a-std-list/fa-a-std-list.page') },
  { path: 'fa-a-std-project/:id', loadComponent: () => import('./fa-a-std-project/fa-a-std-project.page') },
  comingSoon('formative-b-student-star-ratings'),
  comingSoon('formative-b-success'),
  { path: 'co-scholastic-menu', loadComponent: () => import('./co-scholastic-menu/co-scholastic-menu.page') },
  {
    path: 'co-scholastic-studentlist',
    loadComponent: () => import('./co-scholastic-studentlist/co-scholastic-studentlist.page'),
  },
  { path: 'co-scholastic-areas/:id', loadComponent: () => import('./co-scholastic-areas/co-scholastic-areas.page') },
  {
    path: 'co-scholastic-edit-student',
    loadComponent: () => import('./co-scholastic-edit-student/co-scholastic-edit-student.page'),
  },
];
