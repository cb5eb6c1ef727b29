import { all, always, any, Answers, codeOf, Condition, holds, not } from '../../core/questions/answers';
import { ANY, Rule } from '../../core/questions/question';
import {
  ADDRESS,
  DIGITS,
  INSTITUTE,
  MOBILE,
  NAME,
  NAME_WITH_STOPS,
  NID,
  ROLL_NUMBER,
  TWELVE_DIGITS,
  UDID,
  ULOR_NUMBER,
} from '../questions/checks';
import { MODE } from './record';

/** The reasons with questions of their own, by their codes. */
export const REASON = {
  migrantParents: 20,
  orphan: 26,
  specialNeedsAtHome: 30,
  specialNeedsInCentre: 31,
  duplicateEntry: 36,
  expired: 37,
  industrialInstitute: 38,
  polytechnic: 39,
  industrialSchool: 40,
  overAge: 46,
  twelfthCompleted: 47,
  toOtherState: 51,
  toOtherDistrict: 53,
  toOtherBlock: 55,
  toOtherCountry: 56,
  underAge: 57,
  notInUlor: 75,
  unrecognizedSchool: 77,
  unrecognizedClasses: 78,
};
export const reasonIs = (...codes: number[]) => holds('DrpOutRsn', ...codes);

/** A child who never went to school; the others are listed somewhere. */
export const NEVER_ENROLLED: Condition = ({ mode }) => mode === MODE.neverEnrolled;

/** Their families may have a ration card. */
export const RATION_CARD = reasonIs(6, 7, 9, 11, 12, 17, 18, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 50, 61);
export const MIGRATED = { otherCountry: '1', otherDistrict: '2', otherState: '3', otherBlock: '4' };

const cameFrom = (...places: string[]) => all(reasonIs(REASON.migrantParents), holds('MigrntYN', ...places));

/** Where the child went, or where its parents came from. */
export const MIGRATION_RULES: readonly Rule[] = [
  { when: any(reasonIs(REASON.toOtherCountry), cameFrom(MIGRATED.otherCountry)), requires: { MigratCountry: ANY } },
  { when: any(reasonIs(REASON.toOtherState), cameFrom(MIGRATED.otherState)), requires: { MigratState: ANY } },
  {
    when: any(
      reasonIs(REASON.toOtherDistrict, REASON.toOtherBlock),
      cameFrom(MIGRATED.otherDistrict, MIGRATED.otherBlock),
    ),
    requires: { MigratDist: ANY },
  },
  { when: any(reasonIs(REASON.toOtherBlock), cameFrom(MIGRATED.otherBlock)), requires: { MigratBlock: ANY } },
];

export const INSTITUTE_RULES: readonly Rule[] = [
  { when: holds('MigratInsti'), allows: { RollNum: ROLL_NUMBER, Department: INSTITUTE } },
];

export const DISABILITY_RULES: readonly Rule[] = [
  { when: holds('DAyn', 1), requires: { DATyp: ANY } },
  { when: holds('DAyn', 1), allows: { NidNO: NID, UidNo: UDID } },
];

export const TRAINING_RULES: readonly Rule[] = [
  { when: holds('DirctSpcl', 2), requires: { SpclTrngTyp: ANY, SplSchl: ANY } },
  { when: holds('DirctSpcl', 2), allows: { SplSchlUdise: ANY } },
];

/** The school that took the child in. */
const ADMITTED: Rule = {
  when: reasonIs(REASON.notInUlor),
  keeps: always,
  requires: { DistrictId: ANY, block: ANY, AdmitSchool: ANY, AdmitSchlID: DIGITS },
};

/** What each reason asks for; what the others have asked is emptied. */
const REASON_RULES: readonly Rule[] = [
  { when: RATION_CARD, allows: { RatnCrdNum: TWELVE_DIGITS, RatnCrdHldrNam: NAME_WITH_STOPS, RatnCardCat: ANY } },
  { when: reasonIs(REASON.orphan), requires: { GuardName: NAME_WITH_STOPS, GardAddr: ADDRESS } },
  { when: reasonIs(REASON.duplicateEntry), requires: { SchlDetl: ANY, UlorNo: ULOR_NUMBER } },
  {
    when: reasonIs(REASON.expired, REASON.overAge, REASON.twelfthCompleted, REASON.underAge),
    requires: { dropOutFile: ANY },
  },
  { when: reasonIs(REASON.overAge, REASON.underAge), requires: { DropOutDob: ANY } },
  { when: reasonIs(REASON.industrialInstitute, REASON.polytechnic), requires: { MigratInsti: ANY } },
  { when: reasonIs(REASON.industrialSchool), requires: { InstName: INSTITUTE } },
  {
    when: reasonIs(REASON.industrialSchool),
    keeps: reasonIs(REASON.industrialInstitute, REASON.polytechnic),
    allows: { RollNum: ROLL_NUMBER, Department: INSTITUTE },
  },
  { when: reasonIs(REASON.migrantParents), requires: { MigrntYN: ANY } },
  ...MIGRATION_RULES,
  {
    when: reasonIs(REASON.toOtherState, REASON.toOtherDistrict, REASON.toOtherBlock),
    keeps: reasonIs(REASON.toOtherCountry),
    requires: { MigrntAddrs: ADDRESS },
  },
  {
    when: reasonIs(REASON.unrecognizedSchool, REASON.unrecognizedClasses),
    requires: { UrSchlName: INSTITUTE, UrSchlAddre: ADDRESS, UrSchlContact: MOBILE },
  },
  { when: not(reasonIs(REASON.expired)), keeps: always, requires: { CameraFile: ANY } },
  {
    when: any(reasonIs(REASON.specialNeedsAtHome, REASON.specialNeedsInCentre), all(NEVER_ENROLLED, holds('DAyn', 1))),
    keeps: all(not(RATION_CARD), not(holds('DAyn', 2))),
    allows: { NidNO: NID, UidNo: UDID },
  },
];

export const LISTED_REASON_RULES: readonly Rule[] = [...REASON_RULES, ADMITTED];
export const NEVER_ENROLLED_REASON_RULES = REASON_RULES;

/** A reason asks anew, also when it was chosen before; the name of an institution and a date of birth stay. */
export const REASON_EMPTIES = [
  'RatnCrdNum',
  'RatnCrdHldrNam',
  'RatnCardCat',
  'GuardName',
  'GardAddr',
  'dropOutFile',
  'MigratCountry',
  'MigratState',
  'MigratDist',
  'MigratBlock',
  'MigrntAddrs',
  'MigratInsti',
  'RollNum',
  'Department',
  'SchlDetl',
  'UlorNo',
  'MigrntYN',
  'UrSchlName',
  'UrSchlAddre',
  'UrSchlContact',
];

/** What only some reasons ask anew. */
export function emptiedBy(answers: Answers): Answers {
  // Of a child who never went to school they stand above the reason, among the basic data.
  if (RATION_CARD(answers)) return NEVER_ENROLLED(answers) ? {} : { NidNO: '', UidNo: '' };
  return reasonIs(REASON.notInUlor)(answers) ? { DistrictId: '', block: '', AdmitSchool: '', AdmitSchlID: 0 } : {};
}

/** From the opening on, before any reason. */
const FIRST_RULES: readonly Rule[] = [
  { when: always, requires: { DrpOutRsn: ANY, CameraFile: ANY } },
  { when: always, allows: { Remrks: ADDRESS } },
];

export const LISTED_RULES = FIRST_RULES;

export const NEVER_ENROLLED_RULES: readonly Rule[] = [
  ...FIRST_RULES,
  {
    when: always,
    requires: { StudentName: NAME, Address: ADDRESS, Gender: ANY, MobilenoParent: MOBILE, DAyn: ANY },
  },
  {
    when: always,
    allows: {
      Corporation: ADDRESS,
      AadharNo: TWELVE_DIGITS,
      FatherName: NAME,
      MotherName: NAME,
      GuardianName: NAME,
      PhoneNo: MOBILE,
      AlternativeMobileno: MOBILE,
      AdmitSchlID: DIGITS,
      AdmsnNo: ULOR_NUMBER,
    },
  },
];

/** The two UDISE codes of a child in special training belong to one school. */
export function isOtherSchool(answers: Answers): boolean {
  const [centre, school] = ['SplSchlUdise', 'AdmitSchlID'].map((name) => String(codeOf(answers[name]) ?? '').trim());
  const isCode = (code: string) => !['', '0'].includes(code);
  return holds('SpclTrngTyp', 2, 3)(answers) && isCode(centre) && isCode(school) && centre !== school;
}
