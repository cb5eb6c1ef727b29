/*
 * Gives some pupils of the first school one of four sample referrals and answers three calls about
 * them: the states for a class, the screenings of a pupil, and the details of both follow-ups. All
 * three look pupils up by id in the same map.
 */
import type {
  FollowUpDetails,
  MhtRecord,
  PmoaRecord,
  ReferralScreening,
  PupilFollowUps,
} from '../../src/app/core/api/health.ts';
import { pupilsOf, schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { ok, refuse, room } from '../department/room.ts';

const eyes = (health_status: string | number): PmoaRecord => ({
  id: 31,
  name: 'Eye camp Thenmalai',
  screening_date: day(-20),
  health_status,
  dpsh_value_right: '0.75',
  dsph_sign_right: '-',
  dycl_right: '0.50',
  axis_right: 90,
  dpsh_value_left: '1.00',
  dsph_sign_left: '-',
  dycl_left: null,
  axis_left: null,
});

const doctor = (more: MhtRecord): MhtRecord => ({
  username: 'MHT Thenmalai 2',
  dr_name: 'Dr. Malar K',
  Screen_Date: day(-12),
  dgnsd_cndn_oth: null,
  refer_to_DEIC: null,
  flw_req_date: null,
  tab_presc: '',
  tab_presc_othr: null,
  ...more,
});

interface Referral extends Pick<PupilFollowUps, 'pmoasta' | 'mhtsta'> {
  pmoa?: PmoaRecord;
  mht?: MhtRecord;
  /** How often the pupil was screened. */
  screened: number;
}

/**
 * One sample for each case: only `pmoa`, both, only `mht`, and neither. Pupils of a kind share one
 * object, so a change to it shows for all of them. The days in it are fixed when the module loads.
 */
const kinds: Referral[] = [
  { pmoasta: '2', mhtsta: 3, pmoa: eyes('1'), screened: 1 },
  {
    pmoasta: 1,
    mhtsta: 2,
    pmoa: eyes(4),
    mht: doctor({
      dgnsd_cndn: 'Anaemia',
      act_tkn: '3',
      refer_to_DEIC: 'Yes',
      flw_req_date: day(14),
      tab_presc: 'Iron',
    }),
    screened: 3,
  },
  { pmoasta: 3, mhtsta: '1', mht: doctor({ dgnsd_cndn: 1, act_tkn: 0, tab_presc: 'None' }), screened: 1 },
  { pmoasta: 0, mhtsta: null, screened: 0 },
];

/** Pupils referred after a screening, by id: some of every section of the classes 1 to 4. */
export const referrals = room({
  // In every 17 pupils the first four get the kinds in order: index 18 gives 18 % 17 = 1, the kind
  // with both records. Keys are text because ids arrive as text in the query.
  data: (of) =>
    new Map(
      of(schools)[0]
        .pupils.filter((pupil) => pupil.class_studying_id < 5)
        .flatMap(({ id }, index): [string, Referral][] =>
          index % 17 < kinds.length ? [[String(id), kinds[index % 17]]] : [],
        ),
    ),
  open({ ulor, of }, referrals) {
    ulor.get('/ReferedStdntDtls', ({ query }) => {
      const school = of(schools).find(({ id }) => String(id) === query['SchlId']);
      const rows = (school ? pupilsOf(school, query['cls'], query['sec']) : []).flatMap(({ id }): PupilFollowUps[] => {
        const referral = referrals.get(String(id));
        return referral ? [{ id, pmoasta: referral.pmoasta, mhtsta: referral.mhtsta }] : [];
      });
      return rows.length ? ok(rows) : refuse('No Data Found');
    });

    ulor.get('/StdntScrndDtls', ({ query }) => {
      const screened = referrals.get(query['student_id'])?.screened ?? 0;
      // Newest first, 30 days apart: three screenings give 30, 60 and 90 days ago.
      const rows = Array.from({ length: screened }, (_, i): ReferralScreening => ({
        screening_date: day(-30 * (i + 1)),
        teacher_id: 1002,
      }));
      return screened ? ok(rows) : refuse('No Data Found');
    });

    ulor.get('/StdntAllScrnDtls', ({ query }) => {
      const referral = referrals.get(query['student_id']);
      if (!referral?.pmoa && !referral?.mht) return refuse('No Data Found');
      // Without a `pmoa` record the list still has one entry, with a null id, while a missing
      // `mht` gives an empty list.
      const { pmoa = { id: null }, mht } = referral;
      const details: FollowUpDetails = { PMOADetails: [pmoa], MHTDetails: mht ? [mht] : [] };
      return ok(details);
    });
  },
});
