import { Routes } from '@angular/router';
import { needsLogin, skipsLogin } from './core/login/guards';
import LoginPage from './core/login/login.page';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', canActivate: [skipsLogin], component: LoginPage },
  { path: 'observation-model', loadComponent: () => import('./core/viewers/observation-model.page') },
  {
    path: 'calendar-view',
    canActivate: [needsLogin],
    loadComponent: () => import('./attendance/calendar-view/calendar-view.page'),
  },
  { path: 'common-pdf', loadComponent: () => import('./core/viewers/common-pdf.page') },
  {
    path: 'noonmeal-attendance',
    canActivate: [needsLogin],
    loadComponent: () => import('./schemes/noonmeal/noonmeal-attendance.page'),
  },
  {
    path: 'cls-sec-noonmeal',
    canActivate: [needsLogin],
    loadComponent: () => import('./schemes/noonmeal/cls-sec-noonmeal.page'),
  },
  // The shell, with everything under `tabs` and `library-tabs`.
  { path: '', canActivate: [needsLogin], data: { after: 'login' }, loadChildren: () => import('./tabs.routes') },
];
