import { documentsFor } from './relief-documents';

it.each([
  ['student', '3', 9],
  ['student', '1', 5],
  ['parent', '3', 15],
  ['parent', '1', 11],
  ['', '3', 4],
])('a "%s" with injury "%s" needs %i documents', (studenttype, injurytype, count) => {
  expect(documentsFor(studenttype, injurytype)).toHaveLength(count);
});
