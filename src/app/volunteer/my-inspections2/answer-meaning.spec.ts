import { CentreQuestion } from '../../core/api/volunteer';
import { meaningOf } from './answer-meaning';

const songs = {
  q_text: 'Activities',
  q_type_id: '7',
  q_option: '[{"id":1,"name":"Songs"},{"id":"2","name":"Games"}]',
} as CentreQuestion;
const details = { ...songs, q_text: 'Details' };
const questions = [songs, songs, details, { ...details, q_option: '[{"id":1,"name":"Stories"}]' }];

it.each([
  ['Activities', 7, '1,2', 'Songs, Games'],
  ['Activities', 7, '1,9', ''],
  ['Another', 7, '1', ''],
  ['Details', 7, '1', ''],
  ['Is there light?', '1', '2', 'இல்லை'],
  ['Next meeting', 8, '2026-12-23T22:04:00', '23/12/2026 10:04 PM'],
  ['Opens at', 9, '2026-12-23T16:30:00', '04:30 PM'],
  ['Remarks', 5, '1', ''],
])('%s (%s): %s means "%s"', (question, kind, text, meaning) => {
  expect(meaningOf({ question, kind, text }, questions)).toBe(meaning);
});
