import { art } from './art/art.ts';
import { artSessions } from './art/art-sessions.ts';
import { assessment } from './assessment/assessment.ts';
import { assessmentReports } from './assessment/reports.ts';
import { vision } from './assessment/vision.ts';
import { calendar } from './attendance/calendar.ts';
import { internship } from './attendance/internship.ts';
import { marks } from './attendance/marks.ts';
import { schoolDays } from './attendance/school-day.ts';
import { dashboard } from './core/dashboard.ts';
import { gateway } from './core/gateway.ts';
import { lists } from './core/lists.ts';
import { login } from './core/login.ts';
import { outside } from './core/outside.ts';
import { places } from './core/places.ts';
import { schools } from './core/school.ts';
import { version } from './core/version.ts';
import { dynamicForms } from './forms/dynamic-forms.ts';
import { observations } from './forms/observations.ts';
import { checkups } from './health/checkups.ts';
import { referrals } from './health/referrals.ts';
import { screening } from './health/screening.ts';
import { wellness } from './health/wellness.ts';
import { books } from './library/books.ts';
import { buckets } from './library/buckets.ts';
import { shelves } from './library/shelves.ts';
import { stock } from './library/stock.ts';
import { campaign } from './library/campaign.ts';
import { literacyCentres } from './literacy/centres.ts';
import { literacyScheme } from './literacy/scheme.ts';
import { children } from './oosc/children.ts';
import { neverEnrolled } from './oosc/never-enrolled.ts';
import { surveyPlaces } from './oosc/places.ts';
import { questionnaires } from './oosc/questionnaire.ts';
import { surveyReasons } from './oosc/reasons.ts';
import { busPasses } from './schemes/bus-pass.ts';
import { relief } from './schemes/relief.ts';
import { schemes } from './schemes/schemes.ts';
import { batteryTest } from './sports/battery-test.ts';
import { grievances } from './staff/grievances.ts';
import { leave } from './staff/leave.ts';
import { profile } from './staff/profile.ts';
import { transfers } from './staff/transfers.ts';
import { deliveries } from './schemes/deliveries.ts';
import { trainingAttendance } from './training/attendance.ts';
import { clusterMeetings } from './training/crc.ts';
import { trainingFeedback } from './training/feedback.ts';
import { nominations } from './training/nominations.ts';
import { trainingSessions } from './training/sessions.ts';
import { centreAttendance } from './volunteer/attendance.ts';
import { bankDetails } from './volunteer/bank.ts';
import { centreVisits } from './volunteer/centre-visits.ts';
import { evaluations } from './volunteer/evaluations.ts';
import { leaders } from './volunteer/leaders.ts';
import { olderVisits } from './volunteer/older-visits.ts';
import { volunteers } from './volunteer/volunteers.ts';

/** All that the department does, a file for each field of work. */
export const rooms = [
  schools,
  login,
  dashboard,
  lists,
  places,
  version,
  gateway,
  outside,
  assessment,
  assessmentReports,
  vision,
  marks,
  schoolDays,
  calendar,
  internship,
  books,
  shelves,
  buckets,
  campaign,
  stock,
  schemes,
  busPasses,
  relief,
  profile,
  leave,
  grievances,
  transfers,
  screening,
  checkups,
  wellness,
  referrals,
  deliveries,
  surveyPlaces,
  children,
  neverEnrolled,
  questionnaires,
  volunteers,
  surveyReasons,
  centreAttendance,
  evaluations,
  bankDetails,
  leaders,
  centreVisits,
  olderVisits,
  batteryTest,
  dynamicForms,
  artSessions,
  observations,
  art,
  trainingSessions,
  literacyScheme,
  trainingAttendance,
  trainingFeedback,
  nominations,
  clusterMeetings,
  literacyCentres,
];
