import { Routes } from '@angular/router';

export const sportsRoutes: Routes = [
  { path: 'sports-question', loadComponent: () => import('./sports-question/sports-question.page') },
  { path: 'sync-petschoollist', loadComponent: () => import('./mapped-sections/sync-petschoollist.page') },
  { path: 'sync-petstudentlist', loadComponent: () => import('./mapped-sections/sync-petstudentlist.page') },
  { path: 'sports-dashboard', loadComponent: () => import('./sports-dashboard/sports-dashboard.page') },
  { path: 'sports-menus', loadComponent: () => import('./sports-menus/sports-menus.page') },
  { path: 'sports-classlist', loadComponent: () => import('./mapped-sections/sports-classlist.page') },
  { path: 'sports-games', loadComponent: () => import('./sports-games/sports-games.page') },
  { path: 'sports-status', loadComponent: () => import('./sports-status/sports-status.page') },
  { path: 'sports-schoollist', loadComponent: () => import('./sports-status/sports-schoollist.page') },
  { path: 'sports-newstudents', loadComponent: () => import('./sports-newstudents/sports-newstudents.page') },
  { path: 'sync-schoollist', loadComponent: () => import('./mapped-sections/sync-schoollist.page') },
  { path: 'sync-classlist', loadComponent: () => import('./mapped-sections/sync-classlist.page') },
];
