import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const healthRoutes: Routes = [
  comingSoon('referred-student-list'),
  comingSoon('health-classlist'),
  comingSoon('health-studentlist'),
  comingSoon('health-eyescreening'),
  comingSoon('health-bmi'),
  comingSoon('health-general'),
  comingSoon('health-dashboards'),
  comingSoon('student-cls-list'),
  comingSoon('bmi-eye-general-screening'),
  comingSoon('health-resources'),
  comingSoon('shwp-session'),
];
