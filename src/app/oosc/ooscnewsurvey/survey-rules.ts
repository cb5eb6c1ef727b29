import { all, always, any, holds } from '../../core/questions/answers';
import { DIGITS, MOBILE } from '../questions/checks';
import { ANY, Rule } from '../../core/questions/question';
import {
  HAS_TYPES,
  INSTITUTE_AT_HOME,
  MOVED,
  MOVED_FROM_HERE,
  MOVED_TO_WORK,
  REASON,
  reasonIs,
  SUB_REASON,
  subReasonIs,
  TYPE,
  typeIs,
} from './conditions';

/** The first character is no white space; line breaks may follow. */
const TEXT = /^\S/;
const UDISE = /^[0-9]{11}$/;

/** From the start. */
export const FIRST_RULES: readonly Rule[] = [{ when: always, requires: { ReasonId: ANY, SubReasonId: ANY } }];

/** Also once a code that no school has was taken away. */
export const ADMITTED: Rule = { when: subReasonIs(SUB_REASON.admitted), requires: { admitted_udise: UDISE } };

/** What the survey must have, once it is to be saved; the rest is emptied. */
export const SAVE_RULES: readonly Rule[] = [
  { when: HAS_TYPES, requires: { TypeId: ANY } },
  { when: reasonIs(REASON.labour), requires: { LabourDistrict: ANY, LabourBlock: ANY, LabourAddress: TEXT } },
  {
    when: all(reasonIs(REASON.academic), subReasonIs(SUB_REASON.leftSchool)),
    requires: { AcademicDistrict: ANY, AcademicBlock: ANY, AcademicSchool: ANY },
  },
  {
    when: all(reasonIs(REASON.illness), subReasonIs(SUB_REASON.parentIsIll), typeIs(TYPE.otherIllnessOfParent)),
    requires: { ParentDiseaseOther: TEXT },
  },
  {
    when: all(reasonIs(REASON.illness), subReasonIs(SUB_REASON.childIsIll), typeIs(TYPE.otherIllnessOfChild)),
    requires: { ChildDiseaseOther: TEXT },
  },
  { when: reasonIs(REASON.migration), requires: { MigrationType: ANY } },
  {
    when: all(reasonIs(REASON.migration), typeIs(TYPE.wentAway, TYPE.cameIn)),
    requires: { MigrationSubType: ANY, MigrationPeriod: ANY },
  },
  { when: holds('MigrationPeriod'), requires: { MigrationYear: ANY } },
  { when: holds('MigrationYear'), requires: { MigrationMonth: ANY } },
  { when: MOVED_TO_WORK, requires: { MigrationAddress: TEXT } },
  {
    when: all(reasonIs(REASON.validation), subReasonIs(SUB_REASON.unlistedSchool)),
    requires: { ValidateSchoolAddress: TEXT, ValidateSchoolMobileNumber: MOBILE },
  },
  {
    when: any(
      all(reasonIs(REASON.validation), subReasonIs(SUB_REASON.unlistedSchool)),
      subReasonIs(SUB_REASON.schoolElsewhere),
    ),
    requires: { ValidateSchoolName: TEXT },
  },
  { when: subReasonIs(SUB_REASON.schoolElsewhere), requires: { ValidateClass: ANY } },
  { when: subReasonIs(SUB_REASON.listedTwice), requires: { ValidateUlorNo: DIGITS } },
  ADMITTED,
  { when: subReasonIs(SUB_REASON.otherAddress), requires: { ValidateChildAddress: TEXT } },
  { when: subReasonIs(SUB_REASON.registered), requires: { ValidateRegNo: DIGITS } },
  {
    when: subReasonIs(SUB_REASON.schoolElsewhere, SUB_REASON.training, SUB_REASON.inOtherState),
    requires: { ValidateState: ANY },
  },
  { when: INSTITUTE_AT_HOME, requires: { ValidateDistrict: ANY, ValidateBlock: ANY } },
  {
    when: subReasonIs(SUB_REASON.institute, SUB_REASON.institution, SUB_REASON.college, SUB_REASON.training),
    requires: { ValidateInstituteName: TEXT },
  },
  {
    when: subReasonIs(SUB_REASON.college, SUB_REASON.training),
    requires: { ValidateRollNo: DIGITS, ValidateDepartment: TEXT },
  },
  { when: always, requires: { ValidateProof: ANY } },
  { when: subReasonIs(SUB_REASON.wrongAge), requires: { ValidateDob: ANY } },
  { when: subReasonIs(SUB_REASON.madrassa), requires: { ValidateMadrassa: TEXT } },
  { when: any(MOVED_FROM_HERE, MOVED_TO_WORK), keeps: MOVED.district, requires: { MigrationDistrict: ANY } },
  { when: any(MOVED_FROM_HERE, MOVED_TO_WORK), keeps: MOVED.block, requires: { MigrationBlock: ANY } },
  { when: subReasonIs(SUB_REASON.otherState), keeps: MOVED.state, requires: { MigrationState: ANY } },
  {
    when: subReasonIs(SUB_REASON.inOtherCountry, SUB_REASON.otherCountry),
    keeps: MOVED.country,
    requires: { OtherCountry: ANY },
  },
];
