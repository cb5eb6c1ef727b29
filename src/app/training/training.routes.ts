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
  comingSoon('generate'),
  comingSoon('otp-dashboard'),
  comingSoon('otp-connect'),
  comingSoon('otp-history'),
  comingSoon('training-attendance'),
  comingSoon('saveddata'),
  comingSoon('teacher-training'),
  comingSoon('training-feedback'),
  comingSoon('crc-dashboard'),
];
