import { Routes } from '@angular/router';

const pages: Routes = [
  { path: 'session-details', loadComponent: () => import('./session-details/session-details.page') },
  { path: 'generate-otp', loadComponent: () => import('./generate-otp/generate-otp.page') },
  { path: 'art-groups', loadComponent: () => import('./art-groups/art-groups.page') },
  { path: 'edit-art-groups', loadComponent: () => import('./edit-art-groups/edit-art-groups.page') },
  { path: 'arp-mapping', loadComponent: () => import('./arp-mapping/arp-mapping.page') },
  { path: 'session-creation', loadComponent: () => import('./session-creation/session-creation.page') },
  { path: 'group-creation', loadComponent: () => import('./group-creation/group-creation.page') },
  { path: 'students', loadComponent: () => import('./students/students.page') },
  { path: 'course-material', loadComponent: () => import('./course-material/course-material.page') },
  { path: 'sessions', loadComponent: () => import('./sessions/sessions.page') },
  { path: 'my-session-detail', loadComponent: () => import('./my-session-detail/my-session-detail.page') },
  { path: 'arp-course-material', loadComponent: () => import('./arp-course-material/arp-course-material.page') },
  { path: 'otp-submission', loadComponent: () => import('./otp-submission/otp-submission.page') },
  { path: 'session-summary', loadComponent: () => import('./session-summary/session-summary.page') },
  { path: 'group-anchor', loadComponent: () => import('./group-anchor/group-anchor.page') },
];

export const artRoutes: Routes = [
  { path: 'art-culture', loadComponent: () => import('./art-culture/art-culture.page') },
  ...pages,
  // The same pages by their other address.
  ...pages.map((page) => ({ ...page, path: `art-culture/${page.path}` })),
  { path: 'art-culture/missingstudents', loadComponent: () => import('../core/viewers/missingstudents.page') },
];
