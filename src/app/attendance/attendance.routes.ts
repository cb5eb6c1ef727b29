import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const attendanceRoutes: Routes = [
  comingSoon('attendance/schoolinfo'),
  comingSoon('common-classlist'),
  comingSoon('rte-classlist'),
  comingSoon('rte-studentlist'),
  comingSoon('attendance/teacher/today-status'),
  comingSoon('attendance/sync-settings'),
  comingSoon('attendance/sync-studentlist'),
  comingSoon('calendar-view'),
  comingSoon('vocational-intern'),
];
