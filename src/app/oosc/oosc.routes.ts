import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const ooscRoutes: Routes = [
  comingSoon('oosctype'),
  comingSoon('ooscsurvey'),
  comingSoon('other-district-survey'),
  comingSoon('ooscnewsurvey'),
  comingSoon('never-enrolled-stu-list'),
  comingSoon('survey-by-me'),
  comingSoon('neverenrollment-quest'),
  comingSoon('ooscquestions'),
];
