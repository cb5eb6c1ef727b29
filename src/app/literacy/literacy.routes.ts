import { Routes } from '@angular/router';

export const literacyRoutes: Routes = [
  { path: 'enrollment', loadComponent: () => import('./enrolment/enrollment/enrollment.page') },
  {
    path: 'volunteer',
    loadComponent: () => import('./enrolment/volunteer/volunteer.page'),
  },
  { path: 'student', loadComponent: () => import('./enrolment/student/student.page') },
  { path: 'summary', loadComponent: () => import('./enrolment/summary/summary.page') },
  { path: 'mapping', loadComponent: () => import('./enrolment/mapping/mapping.page') },
  { path: 'teachstudent', loadComponent: () => import('./enrolment/teachstudent/teachstudent.page') },
  {
    path: 'leranerattendance',
    loadComponent: () => import('./enrolment/leranerattendance/leranerattendance.page'),
  },
  { path: 'tarvel-omisk/dashboard', loadComponent: () => import('./scheme/menu/menu.page') },
  {
    path: 'tarvel-omisk/user-form',
    loadComponent: () => import('./scheme/user-form/user-form.page'),
  },
  {
    path: 'tarvel-omisk/learner',
    loadComponent: () => import('./scheme/learner/learner.page'),
  },
  { path: 'tarvel-omisk/volunteer', loadComponent: () => import('./scheme/volunteer/volunteer.page') },
  { path: 'tarvel-omisk/saveddetails', loadComponent: () => import('./scheme/saveddetails/saveddetails.page') },
  {
    path: 'tarvel-omisk/nilp-attendance',
    loadComponent: () => import('./scheme/nilp-attendance/nilp-attendance.page'),
  },
];
