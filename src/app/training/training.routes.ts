import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const trainingRoutes: Routes = [
  comingSoon('training-dashboard'),
  comingSoon('my-courses'),
  comingSoon('mandatory-screen'),
  comingSoon('grade-units'),
  comingSoon('peroid-csreen'),
  comingSoon('spoken-english'),
  comingSoon('unit-list'),
  comingSoon('spokenenglish-dashboard'),
  { path: 'video-list', loadComponent: () => import('../core/viewers/video-list.page') },
  comingSoon('video-dashboard'),
  comingSoon('video1'),
  comingSoon('video2'),
  comingSoon('nominating-teacher'),
  { path: 'generate', loadComponent: () => import('./otp/generate.page') },
  { path: 'otp-dashboard', loadComponent: () => import('./otp/otp-dashboard.page') },
  { path: 'otp-connect', loadComponent: () => import('./otp/otp-connect.page') },
  { path: 'otp-history', loadComponent: () => import('./otp/otp-history.page') },
  comingSoon('training-attendance'),
  comingSoon('saveddata'),
  comingSoon('teacher-training'),
  comingSoon('training-feedback'),
  comingSoon('crc-dashboard'),
];
