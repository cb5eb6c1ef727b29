import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const volunteerRoutes: Routes = [
  {
    path: 'hvb-center-dashboard',
    loadComponent: () => import('./hvb-center-dashboard/hvb-center-dashboard.page'),
  },
  comingSoon('volunteer-inspection2'),
  comingSoon('teacher/volunteer-search'),
  comingSoon('teacher/volunteer-inspection'),
  comingSoon('teacher/my-inspections'),
  comingSoon('my-inspections2'),
  comingSoon('teacher/student-attendance'),
  comingSoon('hvb-timeline-images'),
  comingSoon('hvb-notmarked-attendence'),
  comingSoon('volunteer-bank-edit'),
  comingSoon('volunteer-bank-form'),
  comingSoon('volunteer-performance-rubic'),
  comingSoon('volunteer-image'),
  comingSoon('league-volunteer-selection'),
];
