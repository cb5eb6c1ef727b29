import { all, any, Condition, holds } from '../../core/questions/answers';

/** The reasons with questions of their own, by their codes in the department's tree. */
export const REASON = { labour: 1, academic: 5, illness: 6, migration: 9, validation: 10 };

/** The same of the sub-reasons: those that ask for the same stand together. */
export const SUB_REASON = {
  worksAtHome: 1,
  leftSchool: 23,
  parentIsIll: 37,
  childIsIll: 38,
  unlistedSchool: [64, 65, 66],
  institute: [67, 73, 74],
  listedTwice: 68,
  otherAddress: 69,
  registered: 70,
  wrongAge: [72, 75],
  madrassa: 76,
  institution: [77, 83],
  schoolElsewhere: 78,
  examination: 79,
  college: [80, 84, 85],
  training: [81, 82],
  inOtherState: 86,
  inOtherCountry: 87,
  otherDistrictOrBlock: [88, 89],
  otherState: 90,
  otherCountry: 91,
  admitted: 92,
};

/** And of the types, which have the ids of their rows. */
export const TYPE = { otherIllnessOfParent: 124, otherIllnessOfChild: 135, wentAway: 184, cameIn: 185, seasonal: 188 };

export const reasonIs = (reason: number) => holds('ReasonId', reason);
export const subReasonIs = (...reasons: (number | number[])[]) => holds('SubReasonId', ...reasons.flat());
export const typeIs = (...types: number[]) => holds('TypeId', ...types);
const cameFrom = (...places: number[]) => all(reasonIs(REASON.migration), holds('MigrationSubType', ...places));

/** The tree of reasons goes on below the choice. */
export const HAS_SUB_REASONS: Condition = ({ hasSubReasons }) => hasSubReasons;
export const HAS_TYPES: Condition = ({ hasTypes }) => hasTypes;

export const HOME_STATE = 124;

/** Where the child moved within the seasons, to work. */
export const MOVED_TO_WORK = all(reasonIs(REASON.migration), typeIs(TYPE.seasonal), holds('MigrationType', 1));
/** Where the child moved to or from, by what was said of the way. */
export const MOVED = {
  anywhere: cameFrom(),
  country: cameFrom(4),
  state: cameFrom(1),
  district: cameFrom(2, 3),
  block: cameFrom(3),
};
export const MOVED_FROM_HERE = subReasonIs(SUB_REASON.otherDistrictOrBlock);

/** The institute is in a district of the home state. */
export const INSTITUTE_AT_HOME = any(
  subReasonIs(SUB_REASON.institute, SUB_REASON.college),
  all(subReasonIs(SUB_REASON.training), holds('ValidateState', HOME_STATE)),
);
