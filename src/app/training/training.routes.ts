/*
 * Ties the addresses of the training pages to components that are fetched only when their route is
 * first opened. Each import names no member, so the router takes the default export of the module,
 * and a page has to be exported that way. Three of the pages, for nomination, teacher training and
 * feedback, also run a guard before they are left.
 */
import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';

/**
 * Links have to spell a path exactly as it stands here, also 'peroid-csreen', so a path can only
 * be renamed together with its links.
 */
export const trainingRoutes: Routes = [
  { path: 'training-dashboard', loadComponent: () => import('./courses/training-dashboard.page') },
  { path: 'my-courses', loadComponent: () => import('./courses/my-courses.page') },
  { path: 'mandatory-screen', loadComponent: () => import('./courses/mandatory-screen.page') },
  { path: 'grade-units', loadComponent: () => import('./courses/grade-units.page') },
  { path: 'peroid-csreen', loadComponent: () => import('./courses/peroid-csreen.page') },
  { path: 'spoken-english', loadComponent: () => import('./courses/spoken-english.page') },
  { path: 'unit-list', loadComponent: () => import('./courses/unit-list.page') },
  { path: 'spokenenglish-dashboard', loadComponent: () => import('./courses/spokenenglish-dashboard.page') },
  { path: 'video-list', loadComponent: () => import('../core/viewers/video-list.page') },
  { path: 'video-dashboard', loadComponent: () => import('./courses/video-dashboard.page') },
  { path: 'video1', loadComponent: () => import('./courses/video1.page') },
  { path: 'video2', loadComponent: () => import('./courses/video2.page') },
  {
    path: 'nominating-teacher',
    // The router asks the guard before it leaves this page, and stays on it when the guard says
    // false.
    loadComponent: () => import('./nomination/nominating-teacher.page'),
    canDeactivate: [asksBeforeHome],
  },
  { path: 'generate', loadComponent: () => import('./otp/generate.page') },
  { path: 'otp-dashboard', loadComponent: () => import('./otp/otp-dashboard.page') },
  { path: 'otp-connect', loadComponent: () => import('./otp/otp-connect.page') },
  { path: 'otp-history', loadComponent: () => import('./otp/otp-history.page') },
  { path: 'training-attendance', loadComponent: () => import('./attendance/training-attendance.page') },
  { path: 'saveddata', loadComponent: () => import('./attendance/saveddata.page') },
  {
    path: 'teacher-training',
    loadComponent: () => import('./crc/teacher-training.page'),
    canDeactivate: [asksBeforeHome],
  },
  {
    path: 'training-feedback',
    loadComponent: () => import('./feedback/training-feedback.page'),
    canDeactivate: [asksBeforeHome],
  },
  { path: 'crc-dashboard', loadComponent: () => import('./crc/crc-dashboard.page') },
];
