import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const schemesRoutes: Routes = [
  { path: 'scheme', loadComponent: () => import('./scheme/scheme.page') },
  { path: 'scheme/stock-inventory', loadComponent: () => import('./stock-inventory/stock-inventory.page') },
  { path: 'cls-sec', loadComponent: () => import('./cls-sec/cls-sec.page') },
  { path: 'application', loadComponent: () => import('./application/application.page') },
  { path: 'class-list', loadComponent: () => import('./class-list/class-list.page') },
  { path: 'chellan', loadComponent: () => import('./chellan/chellan.page') },
  { path: 'studentApplForm', loadComponent: () => import('./student-appl-form/student-appl-form.page') },
  { path: 'studentdetails', loadComponent: () => import('./relief/studentdetails.page') },
  { path: 'studentdocument', loadComponent: () => import('./relief/studentdocument.page') },
  comingSoon('qty-track'),
  comingSoon('schemes-tracking'),
  comingSoon('schemes-tracking-pages'),
  comingSoon('hm-teachertracking'),
  comingSoon('qv-tracking'),
  comingSoon('tracking-dashboard'),
  comingSoon('tracking-class'),
  comingSoon('tracking-questions'),
  { path: 'noonmeal-attendance', loadComponent: () => import('./noonmeal/noonmeal-attendance.page') },
  { path: 'cls-sec-noonmeal', loadComponent: () => import('./noonmeal/cls-sec-noonmeal.page') },
];
