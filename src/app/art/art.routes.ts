import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

const pages: Routes = [
  comingSoon('session-details'),
  comingSoon('generate-otp'),
  comingSoon('art-groups'),
  comingSoon('edit-art-groups'),
  comingSoon('arp-mapping'),
  comingSoon('session-creation'),
  comingSoon('group-creation'),
  comingSoon('students'),
  comingSoon('course-material'),
  comingSoon('sessions'),
  comingSoon('my-session-detail'),
  comingSoon('arp-course-material'),
  comingSoon('otp-submission'),
  comingSoon('session-summary'),
  comingSoon('group-anchor'),
];

export const artRoutes: Routes = [
  { path: 'art-culture', loadComponent: () => import('./art-culture/art-culture.page') },
  ...pages,
  // The same pages by their other address.
  ...pages.map((page) => ({ ...page, path: `art-culture/${page.path}` })),
  { path: 'art-culture/missingstudents', loadComponent: () => import('../core/viewers/missingstudents.page') },
];
