import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const formsRoutes: Routes = [
  comingSoon('observation-dashboard'),
  comingSoon('dynamic-table-list'),
  comingSoon('dynamic-index'),
  comingSoon('dynamic-form'),
];
