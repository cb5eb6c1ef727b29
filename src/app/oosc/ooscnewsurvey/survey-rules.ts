import { all, always, any, holds } from '../questions/answers';
import { ANY, Rule } from '../questions/question';
import { HAS_TYPES, INSTITUTE_AT_HOME, MOVED, MOVED_FROM_HERE, MOVED_TO_WORK, R, S, T } from './conditions';

/** The first character is no white space; line breaks may follow. */
const TEXT = /^\S/;
const MOBILE = /^[6-9][0-9]{9}$/;
const DIGITS = /^[0-9]*$/;
const UDISE = /^[0-9]{11}$/;

/** From the start. */
export const FIRST_RULES: readonly Rule[] = [{ when: always, requires: { ReasonId: ANY, SubReasonId: ANY } }];

/** Also once a code that no school has was taken away. */
export const ADMITTED: Rule = { when: S(92), requires: { admitted_udise: UDISE } };

/** What the survey must have, once it is to be saved; the rest is emptied. */
export const SAVE_RULES: readonly Rule[] = [
  { when: HAS_TYPES, requires: { TypeId: ANY } },
  { when: R(1), requires: { LabourDistrict: ANY, LabourBlock: ANY, LabourAddress: TEXT } },
  { when: all(R(5), S(23)), requires: { AcademicDistrict: ANY, AcademicBlock: ANY, AcademicSchool: ANY } },
  { when: all(R(6), S(37), T(124)), requires: { ParentDiseaseOther: TEXT } },
  { when: all(R(6), S(38), T(135)), requires: { ChildDiseaseOther: TEXT } },
  { when: R(9), requires: { MigrationType: ANY } },
  { when: all(R(9), T(184, 185)), requires: { MigrationSubType: ANY, MigrationPeriod: ANY } },
  { when: holds('MigrationPeriod'), requires: { MigrationYear: ANY } },
  { when: holds('MigrationYear'), requires: { MigrationMonth: ANY } },
  { when: MOVED_TO_WORK, requires: { MigrationAddress: TEXT } },
  {
    when: all(R(10), S(64, 65, 66)),
    requires: { ValidateSchoolAddress: TEXT, ValidateSchoolMobileNumber: MOBILE },
  },
  { when: any(all(R(10), S(64, 65, 66)), S(78)), requires: { ValidateSchoolName: TEXT } },
  { when: S(78), requires: { ValidateClass: ANY } },
  { when: S(68), requires: { ValidateUlorNo: DIGITS } },
  ADMITTED,
  { when: S(69), requires: { ValidateChildAddress: TEXT } },
  { when: S(70), requires: { ValidateRegNo: DIGITS } },
  { when: S(78, 81, 82, 86), requires: { ValidateState: ANY } },
  { when: INSTITUTE_AT_HOME, requires: { ValidateDistrict: ANY, ValidateBlock: ANY } },
  { when: S(67, 73, 74, 77, 80, 81, 82, 83, 84, 85), requires: { ValidateInstituteName: TEXT } },
  { when: S(80, 81, 82, 84, 85), requires: { ValidateRollNo: DIGITS, ValidateDepartment: TEXT } },
  { when: always, requires: { ValidateProof: ANY } },
  { when: S(72, 75), requires: { ValidateDob: ANY } },
  { when: S(76), requires: { ValidateMadrassa: TEXT } },
  { when: any(MOVED_FROM_HERE, MOVED_TO_WORK), keeps: MOVED.district, requires: { MigrationDistrict: ANY } },
  { when: any(MOVED_FROM_HERE, MOVED_TO_WORK), keeps: MOVED.block, requires: { MigrationBlock: ANY } },
  { when: S(90), keeps: MOVED.state, requires: { MigrationState: ANY } },
  { when: S(87, 91), keeps: MOVED.country, requires: { OtherCountry: ANY } },
];
