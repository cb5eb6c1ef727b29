import { stateOf, surveyOf } from './sections';

describe('The card of an out-of-school pupil', () => {
  it.each([
    ['To be surveyed', { Status: null }, 'Add', 'To be surveyed'],
    ['To be surveyed', { Status: '1', Reason: '10' }, 'Edit', 'To be validated'],
    ['To be surveyed', { Status: 1, Reason: 3, subReason: 91 }, 'Edit', 'To be validated'],
    ['To be surveyed', { Status: 1, Reason: 3, subReason: 30 }, 'Edit', 'To be admitted'],
    ['To be surveyed', { Status: 2, Reason: 10 }, 'Add', 'To be surveyed'],
    ['To be admitted', { Status: 2 }, 'Add', 'To be admitted'],
    ['To be verified', { Status: 2 }, 'Edit', 'To be verified'],
    ['Non-Target', { Status: 0 }, 'Add', 'Non-Target'],
    ['Non-Target', { Status: 3 }, undefined, 'Non-Target'],
  ])('%s, %j: %s, "%s"', (reason_type, survey, button, state) => {
    const pupil = { reason_type, ...survey };
    expect(surveyOf(pupil)).toBe(button);
    expect(stateOf(pupil)).toBe(state);
  });
});
