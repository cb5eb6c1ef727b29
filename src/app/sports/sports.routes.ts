import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const sportsRoutes: Routes = [
  comingSoon('sports-question'),
  comingSoon('sync-petschoollist'),
  comingSoon('sync-petstudentlist'),
  comingSoon('sports-dashboard'),
  comingSoon('sports-menus'),
  comingSoon('sports-classlist'),
  comingSoon('sports-games'),
  comingSoon('sports-status'),
  comingSoon('sports-schoollist'),
  comingSoon('sports-newstudents'),
  comingSoon('sync-schoollist'),
  comingSoon('sync-classlist'),
];
