import { Routes } from '@angular/router';

export const ooscRoutes: Routes = [
  { path: 'oosctype', loadComponent: () => import('./oosctype/oosctype.page') },
  { path: 'ooscsurvey', loadComponent: () => import('./ooscsurvey/ooscsurvey.page') },
  { path: 'other-district-survey', loadComponent: () => import('./other-district-survey/other-district-survey.page') },
  { path: 'ooscnewsurvey', loadComponent: () => import('./ooscnewsurvey/ooscnewsurvey.page') },
  {
    path: 'never-enrolled-stu-list',
    loadComponent: () => import('./never-enrolled-stu-list/never-enrolled-stu-list.page'),
  },
  { path: 'survey-by-me', loadComponent: () => import('./survey-by-me/survey-by-me.page') },
  { path: 'neverenrollment-quest', loadComponent: () => import('./neverenrollment-quest/neverenrollment-quest.page') },
  { path: 'ooscquestions', loadComponent: () => import('./ooscquestions/ooscquestions.page') },
];
