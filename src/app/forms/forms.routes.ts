/*
 * Maps four paths to standalone pages, each imported only when its route is first opened; the
 * imports name no export, so each page must be a default export.
 */
import { Routes } from '@angular/router';

export const formsRoutes: Routes = [
  {
    path: 'observation-dashboard',
    loadComponent: () => import('./observation-dashboard/observation-dashboard.page'),
  },
  { path: 'dynamic-table-list', loadComponent: () => import('./dynamic-table-list/dynamic-table-list.page') },
  { path: 'dynamic-index', loadComponent: () => import('./dynamic-index/dynamic-index.page') },
  { path: 'dynamic-form', loadComponent: () => import('./dynamic-form/dynamic-form.page') },
];
