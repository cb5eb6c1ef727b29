import { Routes } from '@angular/router';
import { artRoutes } from './art/art.routes';
import { baselineRoutes } from './assessment/baseline/baseline.routes';
import { formativeRoutes } from './assessment/formative/formative.routes';
import { reportsRoutes } from './assessment/reports/reports.routes';
import { summativeRoutes } from './assessment/summative/summative.routes';
import { attendanceRoutes } from './attendance/attendance.routes';
import DashboardPage from './core/dashboard/dashboard.page';
import { asksBeforeHome } from './core/feedback/unsaved-work';
import { comingSoon } from './core/placeholder/coming-soon';
import { neighbours } from './core/tabs/neighbours';
import TabsPage from './core/tabs/tabs.page';
import { formsRoutes } from './forms/forms.routes';
import { healthRoutes } from './health/health.routes';
import { libraryTabsRoutes } from './library/library-tabs.routes';
import { libraryRoutes } from './library/library.routes';
import { literacyRoutes } from './literacy/literacy.routes';
import { ooscRoutes } from './oosc/oosc.routes';
import { schemesRoutes } from './schemes/schemes.routes';
import { sportsRoutes } from './sports/sports.routes';
import { staffRoutes } from './staff/staff.routes';
import { trainingRoutes } from './training/training.routes';
import { volunteerRoutes } from './volunteer/volunteer.routes';

const pages: Routes = [
  // The dashboard ships with the shell; every other page is loaded when it is first opened.
  { path: '', pathMatch: 'full', component: DashboardPage },
  { path: 'dashboard', component: DashboardPage, canActivate: [asksBeforeHome] },
  comingSoon('coming-soon', '/tabs/my-courses'),
  comingSoon('coming-soons'),
  { path: 'view-pdf', loadComponent: () => import('./core/viewers/view-pdf.page') },
  { path: 'form-view-pdf', loadComponent: () => import('./core/viewers/file-viewer.page') },
  ...neighbours(baselineRoutes),
  ...neighbours(formativeRoutes),
  ...neighbours(summativeRoutes),
  ...neighbours(reportsRoutes),
  ...neighbours(attendanceRoutes),
  ...neighbours(staffRoutes),
  ...neighbours(healthRoutes),
  ...neighbours(schemesRoutes),
  ...neighbours(libraryRoutes),
  ...neighbours(ooscRoutes),
  ...neighbours(volunteerRoutes),
  ...neighbours(literacyRoutes),
  ...neighbours(trainingRoutes),
  ...neighbours(artRoutes),
  ...neighbours(sportsRoutes),
  ...neighbours(formsRoutes),
];

/** One shell for both addresses: the way back leads from the pages of one to those of the other. */
export default [
  {
    path: '',
    component: TabsPage,
    children: [
      { path: 'tabs', children: pages },
      { path: 'library-tabs', children: neighbours(libraryTabsRoutes) },
    ],
  },
] satisfies Routes;
