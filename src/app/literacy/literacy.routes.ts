import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const literacyRoutes: Routes = [
  comingSoon('enrollment'),
  comingSoon('volunteer'),
  comingSoon('student'),
  comingSoon('summary'),
  comingSoon('mapping'),
  comingSoon('teachstudent'),
  comingSoon('leranerattendance'),
  comingSoon('tarvel-omisk/dashboard'),
  comingSoon('tarvel-omisk/user-form'),
  comingSoon('tarvel-omisk/learner'),
  comingSoon('tarvel-omisk/volunteer'),
  comingSoon('tarvel-omisk/saveddetails'),
  comingSoon('tarvel-omisk/nilp-attendance'),
];
