import { Routes } from '@angular/router';
import { comingSoon } from '../core/placeholder/coming-soon';

export const schemesRoutes: Routes = [
  comingSoon('scheme'),
  comingSoon('cls-sec'),
  comingSoon('application'),
  comingSoon('class-list'),
  comingSoon('chellan'),
  comingSoon('studentApplForm'),
  comingSoon('studentdetails'),
  comingSoon('studentdocument'),
  comingSoon('qty-track'),
  comingSoon('schemes-tracking'),
  comingSoon('schemes-tracking-pages'),
  comingSoon('hm-teachertracking'),
  comingSoon('qv-tracking'),
  comingSoon('tracking-dashboard'),
  comingSoon('tracking-class'),
  comingSoon('tracking-questions'),
  comingSoon('noonmeal-attendance'),
  comingSoon('cls-sec-noonmeal'),
];
