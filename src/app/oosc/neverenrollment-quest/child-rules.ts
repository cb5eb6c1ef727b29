import { ADDRESS, MOBILE, NAME, TWELVE_DIGITS } from '../questions/checks';
import { all, always, Condition, holds } from '../../core/questions/answers';
import { ANY, Rule } from '../../core/questions/question';
import { DENIAL, INBOUND, OTHERS, OUTBOUND } from './never-enrolled-tree';

const NID = /^QZ[A-Z]{5}[0-9]{5}\/[0-9]{4}$/;
const UDID = /^QZ[0-9]{16}$/;

export const HOME_STATE = { label: 'Verenia', value: 124 };

export const HAS_TYPES: Condition = ({ types }) => types.length > 0;
export const DENIED = holds('DrpOutSubRsn', DENIAL);
export const IS_ILL = holds('DrpOutRsnTyp', OTHERS);
export const WENT_AWAY = holds('DrpOutRsnTyp', OUTBOUND);
export const MIGRATED = holds('DrpOutRsnTyp', OUTBOUND, INBOUND);
export const IN_HOME_STATE = all(MIGRATED, holds('migrate_state', HOME_STATE.value));
export const DISABLED = holds('da_yn', 1);
export const WILLING = holds('sch_willing_yn', 1);
export const UNWILLING = holds('sch_willing_yn', 2);

export const DAY_CHECK_RULES: readonly Rule[] = [
  {
    when: always,
    requires: {
      survey_today: ANY,
      survey_block: ANY,
      survey_local_body: ANY,
      survey_habitation: NAME,
      survey_NEC: ANY,
    },
  },
];

/** From the opening on. */
export const FIRST_RULES: readonly Rule[] = [
  {
    when: always,
    requires: {
      student_name: NAME,
      address: ADDRESS,
      gender: ANY,
      dob: ANY,
      mobileno_parent: MOBILE,
      da_yn: ANY,
      DrpOutRsn: ANY,
      DrpOutSubRsn: ANY,
      dropout_reason: ANY,
      survey_photo: ANY,
    },
  },
  {
    when: always,
    allows: {
      corporation: ADDRESS,
      aadhar_no: TWELVE_DIGITS,
      father_name: NAME,
      mother_name: NAME,
      guardian_name: NAME,
      phone_no: MOBILE,
      alternative_mobile_no: MOBILE,
    },
  },
];

/** What each way through the reasons asks for. */
export const REASON_RULES: readonly Rule[] = [
  { when: HAS_TYPES, requires: { DrpOutRsnTyp: ANY } },
  { when: MIGRATED, requires: { DrpOutRsnsubTyp: ANY, migrate_state: ANY } },
  { when: IN_HOME_STATE, allows: { migrate_dist: ANY, migrate_block: ANY } },
  { when: IS_ILL, requires: { disease: NAME } },
  { when: DENIED, allows: { denial_dist: ANY, denial_block: ANY, denial_schoolid: ANY } },
];

export const DISABILITY_RULES: readonly Rule[] = [
  { when: DISABLED, requires: { da_type: ANY } },
  { when: DISABLED, allows: { diff_nid: NID, diff_uid: UDID } },
];

export const WILLING_RULES: readonly Rule[] = [
  {
    when: WILLING,
    allows: { admiss_cls: ANY, district_id: ANY, block_id: ANY, AdmitSchool: ANY, student_id: ANY, remarks: ADDRESS },
  },
  { when: UNWILLING, allows: { child_support: ANY } },
];
