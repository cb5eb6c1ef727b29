import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const artRoutes: Routes = [
  comingSoon('art-culture'),
  comingSoon('session-details'),
  comingSoon('generate-otp'),
  comingSoon('art-groups'),
  comingSoon('edit-art-groups'),
  comingSoon('arp-mapping'),
  comingSoon('group-creation'),
  comingSoon('students'),
  comingSoon('course-material'),
  comingSoon('sessions'),
  comingSoon('arp-course-material'),
  comingSoon('my-session-detail'),
  comingSoon('otp-submission'),
  comingSoon('session-summary'),
  comingSoon('session-creation'),
  comingSoon('group-anchor'),
];
