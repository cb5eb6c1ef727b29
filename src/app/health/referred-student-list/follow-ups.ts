import type { MhtRecord, PmoaRecord, PupilFollowUps } from '../../core/api/health';
import { Code, Row, sameCode } from '../../core/http/envelope';

const pmoaHealthStatus: Record<string, string> = {
  1: 'Spectacle Needed',
  2: 'Visit to DEIC',
  3: 'Spectacle Needed and Visit To DEIC',
  4: 'Normal',
};

const Action_taken: Record<string, string> = {
  1: 'Treatment given during camp',
  2: 'Referred to PHC / CHC / Sub-district hospital',
  3: 'Referred to DEIC',
  4: 'No action required',
  5: 'Child already under treatment',
};

/** With what else the roster says. */
export type ListedPupil = PupilFollowUps & { name: string; user_id?: Code };

/** The server's rows with what the school's roster says of the pupils, by name. One without a name goes by the id. */
export function referredPupils(rows: readonly PupilFollowUps[], roster: readonly Row[]): ListedPupil[] {
  const pupils = new Map(roster.map((pupil) => [String(pupil['id']), pupil]));
  return rows
    .map((row): PupilFollowUps & Row => ({ ...row, ...pupils.get(String(row.id)) }))
    .map((row) => ({ ...row, name: String(row.name ?? row.id) }))
    .sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name));
}

/** The follow-ups that a pupil has, each with its state. */
export function badgesOf(row: Omit<PupilFollowUps, 'id'>) {
  const badges = [
    { name: 'PMOA', code: row.pmoasta },
    { name: 'MHT', code: row.mhtsta },
  ];
  return badges.filter(({ code }) => !sameCode(code, 3)).map(({ name, code }) => ({ name, state: stateOf(code) }));
}

const stateOf = (code: Code) => (sameCode(code, 1) ? 'normal' : sameCode(code, 2) ? 'diagnosis' : 'open');

type Fact = [label: string, value: Code];

export const pmoaFacts = (record: PmoaRecord): Fact[] => [
  ['PMOA Name', record.name],
  ['PMOA Screened Date', record.screening_date],
  ['PMOA Status', pmoaHealthStatus[String(record.health_status)]],
];

/** Nothing for a pupil whose eyes are well. */
export const prescription = (record: PmoaRecord): [string, ...Code[]][] =>
  sameCode(record.health_status, 4)
    ? []
    : [
        ['Right Eye', record.dpsh_value_right, record.dsph_sign_right, record.dycl_right, record.axis_right],
        ['Left Eye', record.dpsh_value_left, record.dsph_sign_left, record.dycl_left, record.axis_left],
      ];

export function mhtFacts(record: MhtRecord): Fact[] {
  const isNormal = sameCode(record.dgnsd_cndn, 1);
  const action = record.act_tkn;
  const hasAction = !['', '0'].includes(String(action ?? ''));
  const further: Fact[] = [
    ['Other Diagnosis', record.dgnsd_cndn_oth],
    ['MHT Action Taken', hasAction ? (!isNormal && Action_taken[String(action)]) || '' : null],
    ['Refer by DEIC', record.refer_to_DEIC],
    ['Follow up Appointment Date', record.flw_req_date],
    ['Tablet Prescription', isNormal ? null : record.tab_presc || null],
    ['Other Prescription', record.tab_presc_othr],
  ];
  return [
    ['Team', record.username],
    ['Name Of Dr', record.dr_name],
    ['MHT Screened Date', record.Screen_Date],
    ['MHT Diagnosis', isNormal ? 'Normal' : record.dgnsd_cndn],
    ...further.filter(([, value]) => value !== null && value !== undefined),
  ];
}
