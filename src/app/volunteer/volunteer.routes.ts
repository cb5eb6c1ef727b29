import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';
import { comingSoon } from '../core/placeholder/coming-soon';

export const volunteerRoutes: Routes = [
  {
    path: 'hvb-center-dashboard',
    loadComponent: () => import('./hvb-center-dashboard/hvb-center-dashboard.page'),
  },
  {
    path: 'volunteer-inspection2',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./volunteer-inspection2/volunteer-inspection2.page'),
  },
  { path: 'teacher/volunteer-search', loadComponent: () => import('./volunteer-search/volunteer-search.page') },
  {
    path: 'teacher/volunteer-inspection',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./volunteer-inspection/volunteer-inspection.page'),
  },
  { path: 'teacher/my-inspections', loadComponent: () => import('./my-inspections/my-inspections.page') },
  { path: 'my-inspections2', loadComponent: () => import('./my-inspections2/my-inspections2.page') },
  {
    path: 'teacher/student-attendance',
    canDeactivate: [asksBeforeHome],
    loadComponent: () => import('./student-attendance/student-attendance.page'),
  },
  comingSoon('hvb-timeline-images'),
  comingSoon('hvb-notmarked-attendence'),
  comingSoon('volunteer-bank-edit'),
  comingSoon('volunteer-bank-form'),
  comingSoon('volunteer-performance-rubic'),
  comingSoon('volunteer-image'),
  comingSoon('league-volunteer-selection'),
];
