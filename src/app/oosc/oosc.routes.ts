import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';
import { comingSoon } from '../core/placeholder/coming-soon';

export const ooscRoutes: Routes = [
  { path: 'oosctype', loadComponent: () => import('./oosctype/oosctype.page') },
  { path: 'ooscsurvey', loadComponent: () => import('./ooscsurvey/ooscsurvey.page') },
  comingSoon('other-district-survey'),
  {
    path: 'ooscnewsurvey',
    loadComponent: () => import('./ooscnewsurvey/ooscnewsurvey.page'),
    canDeactivate: [asksBeforeHome],
  },
  comingSoon('never-enrolled-stu-list'),
  comingSoon('survey-by-me'),
  comingSoon('neverenrollment-quest'),
  comingSoon('ooscquestions'),
];
