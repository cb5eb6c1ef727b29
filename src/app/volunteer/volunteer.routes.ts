import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const volunteerRoutes: Routes = [
  comingSoon('hvb-center-dashboard'),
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
