import { Routes } from '@angular/router';
import { comingSoon } from './core/placeholder/coming-soon';
import { alreadyLoggedIn } from './core/login/already-logged-in';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', canActivate: [alreadyLoggedIn], loadComponent: () => import('./core/login/login.page') },
  { path: 'tabs', loadChildren: () => import('./tabs.routes') },
  { path: 'library-tabs', loadChildren: () => import('./library-tabs.routes') },
  comingSoon('observation-model'),
  comingSoon('calendar-view'),
  comingSoon('common-pdf'),
  comingSoon('noonmeal-attendance'),
  comingSoon('cls-sec-noonmeal'),
];
