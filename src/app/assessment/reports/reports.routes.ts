import { Routes } from '@angular/router';
import { comingSoon } from '../../core/placeholder/coming-soon';

export const reportsRoutes: Routes = [
  comingSoon('summative-report'),
  comingSoon('previous-assessment-menu'),
  comingSoon('summative-report-last-year'),
  comingSoon('qv-report-stdlist'),
];
