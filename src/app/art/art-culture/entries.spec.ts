import { entriesFor } from './entries';

const headMaster = ['ARP Mapping', 'Session Creation', 'Art Groups', 'Generate OTP', 'Group Anchor'];
const teacher = ['Group Creation', 'Student List', 'Group Anchor'];

it.each([
  [8, 26, headMaster],
  ['8', '132', headMaster],
  [14, 26, teacher],
  ['14', undefined, teacher],
  ['14', '54', ['My Sessions', 'Group Anchor']],
  [1, 13, ['Group Anchor']],
  ['', '', ['Group Anchor']],
])('a login of kind %j with designation %j', (kind, designation, labels) => {
  expect(entriesFor({ kind, designation }).map(({ label }) => label)).toEqual(labels);
});
