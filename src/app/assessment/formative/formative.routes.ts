import { Routes } from '@angular/router';

export const formativeRoutes: Routes = [
  {
    path: 'formative-class-selection',
    loadComponent: () => import('./formative-class-selection/formative-class-selection.page'),
  },
  { path: 'formative-student', loadComponent: () => import('./formative-student/formative-student.page') },
  {
    path: 'formative-student-assess/:id',
    loadComponent: () => import('./formative-single-student/formative-single-student.page'),
  },
  { path: 'fa-a-class-section', loadComponent: () => import('./fa-a-class-section/fa-a-class-section.page') },
  { path: 'fa-a-std-list', loadComponent: () => import('./fa-a-std-list/fa-a-std-list.page') },
  {
    path: 'fa-a-std-project/:id',
    loadComponent: () => import('./fa-a-std-project/fa-a-std-project.page'),
  },
  { path: 'co-scholastic-menu', loadComponent: () => import('./co-scholastic-menu/co-scholastic-menu.page') },
  {
    path: 'co-scholastic-studentlist',
    loadComponent: () => import('./co-scholastic-studentlist/co-scholastic-studentlist.page'),
  },
  {
    path: 'co-scholastic-areas/:id',
    loadComponent: () => import('./co-scholastic-areas/co-scholastic-areas.page'),
  },
  {
    path: 'co-scholastic-edit-student',
    loadComponent: () => import('./co-scholastic-edit-student/co-scholastic-edit-student.page'),
  },
  {
    path: 'formative-b-student-star-ratings',
    loadComponent: () => import('./formative-b-student-star-ratings/formative-b-student-star-ratings.page'),
  },
  { path: 'formative-b-success', loadComponent: () => import('./formative-b-success/formative-b-success.page') },
];
