import { SessionLearner } from '../../../core/api/literacy';
import { countsOf, rollOf } from './session-attendance';

const learners = [
  { StudId: 12, Gender: 1, StudentAbsentList: '12,15' },
  { StudId: 13, Gender: '2', StudentAbsentList: '12,15' },
  { StudId: '15', Gender: 3, StudentAbsentList: '' },
  { StudId: 16, Gender: 2 },
] as SessionLearner[];

describe('attendance of a session', () => {
  it('takes the absent from the first row', () => {
    expect(rollOf(learners).map(({ isPresent }) => isPresent)).toEqual([false, true, false, true]);
    expect(rollOf(learners.slice(2)).every(({ isPresent }) => isPresent)).toBe(true);
  });

  it('counts men and women, lists everybody who is absent', () => {
    expect(countsOf(rollOf(learners))).toEqual({
      MalePresent: 0,
      FemalePresent: 2,
      MaleAbsent: 1,
      FemaleAbsent: 0,
      AllPresent: 2,
      AllAbsent: 1,
      TotalStrength: 4,
      StudentAbsentList: '12,15',
    });
    const onlyFirst = [{ ...learners[0], StudentAbsentList: '12' }, learners[1]];
    expect(countsOf(rollOf(onlyFirst)).StudentAbsentList).toBe(12);
    expect(countsOf(rollOf(learners.slice(2))).StudentAbsentList).toBeUndefined();
  });
});
