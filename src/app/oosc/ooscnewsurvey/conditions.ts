import { all, any, Condition, holds } from '../questions/answers';

/** The codes chosen: reason, sub-reason, type, migration type and migration sub-type. */
export const R = (...codes: number[]) => holds('ReasonId', ...codes);
export const S = (...codes: number[]) => holds('SubReasonId', ...codes);
export const T = (...codes: number[]) => holds('TypeId', ...codes);
const M = (...codes: number[]) => holds('MigrationType', ...codes);
export const MS = (...codes: number[]) => holds('MigrationSubType', ...codes);

/** The tree of reasons goes on below the choice. */
export const HAS_SUB_REASONS: Condition = ({ hasSubReasons }) => hasSubReasons;
export const HAS_TYPES: Condition = ({ hasTypes }) => hasTypes;

export const HOME_STATE = 124;

/** Where the child moved within the seasons, to work. */
export const MOVED_TO_WORK = all(R(9), T(188), M(1));
/** Where the child moved to or from, by what was said of the way. */
export const MOVED = {
  country: all(R(9), MS(4)),
  state: all(R(9), MS(1)),
  district: all(R(9), MS(2, 3)),
  block: all(R(9), MS(3)),
};
export const MOVED_FROM_HERE = S(88, 89);

/** The institute is in a district of the home state. */
export const INSTITUTE_AT_HOME = any(S(67, 73, 74, 80, 84, 85), all(S(81, 82), holds('ValidateState', HOME_STATE)));
