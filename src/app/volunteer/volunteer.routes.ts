import { Routes } from '@angular/router';

export const volunteerRoutes: Routes = [
  {
    path: 'hvb-center-dashboard',
    loadComponent: () => import('./hvb-center-dashboard/hvb-center-dashboard.page'),
  },
  {
    path: 'volunteer-inspection2',
    loadComponent: () => import('./volunteer-inspection2/volunteer-inspection2.page'),
  },
  { path: 'teacher/volunteer-search', loadComponent: () => import('./volunteer-search/volunteer-search.page') },
  {
    path: 'teacher/volunteer-inspection',
    loadComponent: () => import('./volunteer-inspection/volunteer-inspection.page'),
  },
  { path: 'teacher/my-inspections', loadComponent: () => import('./my-inspections/my-inspections.page') },
  { path: 'my-inspections2', loadComponent: () => import('./my-inspections2/my-inspections2.page') },
  {
    path: 'teacher/student-attendance',
    loadComponent: () => import('./student-attendance/student-attendance.page'),
  },
  { path: 'hvb-timeline-images', loadComponent: () => import('./hvb-timeline-images/hvb-timeline-images.page') },
  {
    path: 'hvb-notmarked-attendence',
    loadComponent: () => import('./hvb-notmarked-attendence/hvb-notmarked-attendence.page'),
  },
  { path: 'volunteer-bank-edit', loadComponent: () => import('./volunteer-bank-edit/volunteer-bank-edit.page') },
  {
    path: 'volunteer-bank-form',
    loadComponent: () => import('./volunteer-bank-form/volunteer-bank-form.page'),
  },
  {
    path: 'volunteer-performance-rubic',
    loadComponent: () => import('./volunteer-performance-rubic/volunteer-performance-rubic.page'),
  },
  { path: 'volunteer-image', loadComponent: () => import('./volunteer-image/volunteer-image.page') },
  {
    path: 'league-volunteer-selection',
    loadComponent: () => import('./league-volunteer-selection/league-volunteer-selection.page'),
  },
];
