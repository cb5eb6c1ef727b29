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
  { path: 'nominating-teacher', loadComponent: () => import('./nomination/nominating-teacher.page') },
  { path: 'generate', loadComponent: () => import('./otp/generate.page') },
  { path: 'otp-dashboard', loadComponent: () => import('./otp/otp-dashboard.page') },
  { path: 'otp-connect', loadComponent: () => import('./otp/otp-connect.page') },
  { path: 'otp-history', loadComponent: () => import('./otp/otp-history.page') },
  { path: 'training-attendance', loadComponent: () => import('./attendance/training-attendance.page') },
  { path: 'saveddata', loadComponent: () => import('./attendance/saveddata.page') },
  comingSoon('teacher-training'),
  { path: 'training-feedback', loadComponent: () => import('./feedback/training-feedback.page') },
  comingSoon('crc-dashboard'),
];
