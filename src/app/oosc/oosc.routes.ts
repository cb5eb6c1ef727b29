import { Routes } from '@angular/router';
import { asksBeforeHome } from '../core/feedback/leave-guard';
import { comingSoon } from '../core/placeholder/coming-soon';

export const ooscRoutes: Routes = [
  { path: 'oosctype', loadComponent: () => import('./oosctype/oosctype.page') },
  { path: 'ooscsurvey', loadComponent: () => import('./ooscsurvey/ooscsurvey.page') },
  { path: 'other-district-survey', loadComponent: () => import('./other-district-survey/other-district-survey.page') },
  {
    path: 'ooscnewsurvey',
    loadComponent: () => import('./ooscnewsurvey/ooscnewsurvey.page'),
    canDeactivate: [asksBeforeHome],
  },
  comingSoon('never-enrolled-stu-list'),
  { path: 'survey-by-me', loadComponent: () => import('./survey-by-me/survey-by-me.page') },
  comingSoon('neverenrollment-quest'),
  {
    path: 'ooscquestions',
    loadComponent: () => import('./ooscquestions/ooscquestions.page'),
    canDeactivate: [asksBeforeHome],
  },
];
