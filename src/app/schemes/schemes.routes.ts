import { Routes } from '@angular/router';

export const schemesRoutes: Routes = [
  { path: 'scheme', loadComponent: () => import('./scheme/scheme.page') },
  { path: 'scheme/stock-inventory', loadComponent: () => import('./stock-inventory/stock-inventory.page') },
  { path: 'cls-sec', loadComponent: () => import('./cls-sec/cls-sec.page') },
  {
    path: 'application',
    loadComponent: () => import('./application/application.page'),
  },
  { path: 'class-list', loadComponent: () => import('./class-list/class-list.page') },
  { path: 'chellan', loadComponent: () => import('./chellan/chellan.page') },
  { path: 'studentApplForm', loadComponent: () => import('./student-appl-form/student-appl-form.page') },
  { path: 'studentdetails', loadComponent: () => import('./relief/studentdetails.page') },
  { path: 'studentdocument', loadComponent: () => import('./relief/studentdocument.page') },
  { path: 'qty-track', loadComponent: () => import('./qty-track/qty-track.page') },
  { path: 'schemes-tracking', loadComponent: () => import('./schemes-tracking/schemes-tracking.page') },
  {
    path: 'schemes-tracking-pages',
    loadComponent: () => import('./schemes-tracking-pages/schemes-tracking-pages.page'),
  },
  { path: 'hm-teachertracking', loadComponent: () => import('./hm-teachertracking/hm-teachertracking.page') },
  {
    path: 'schemes-tracking/hm-teachertracking',
    loadComponent: () => import('./hm-teachertracking/hm-teachertracking.page'),
  },
  { path: 'qv-tracking', loadComponent: () => import('./qv-tracking/qv-tracking.page') },
  { path: 'schemes-tracking/qv-tracking', loadComponent: () => import('./qv-tracking/qv-tracking.page') },
  { path: 'tracking-dashboard', loadComponent: () => import('./tracking-dashboard/tracking-dashboard.page') },
  { path: 'tracking-class', loadComponent: () => import('./tracking-class/tracking-class.page') },
  { path: 'tracking-questions', loadComponent: () => import('./tracking-questions/tracking-questions.page') },
  {
    path: 'noonmeal-attendance',
    loadComponent: () => import('./noonmeal/noonmeal-attendance.page'),
  },
  { path: 'cls-sec-noonmeal', loadComponent: () => import('./noonmeal/cls-sec-noonmeal.page') },
];
