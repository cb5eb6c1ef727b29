import { questionOf, receiptOf } from './magazine';

it('The question names the month, the magazine and, for a class, the edition', () => {
  const asked = { month: '2026-03', magazine: 'தேன்சிட்டு' };
  expect(questionOf(asked)).toBe('உங்கள் பள்ளிக்கு மார்ச் - 2026 இல் வெளியான தேன்சிட்டு இதழின் பிரதிகள் வந்து சேர்ந்ததா?');
  expect(questionOf({ ...asked, edition: 2, singleCopy: true })).toBe(
    'உங்கள் வகுப்பறைக்கு மார்ச் - 2026 இல் வெளியான தேன்சிட்டு இதழின் இரண்டாவது பிரதி வந்து சேர்ந்ததா?',
  );
});

it('A save replaces the receipt of its own edition', () => {
  const rows = [
    { id: 1, edition: 'edition1' },
    { id: 2, edition: 'edition2' },
  ];
  expect(receiptOf(rows, '2')?.['id']).toBe(2);
  expect(receiptOf(rows.slice(0, 1), 2)).toBeUndefined();
  expect(receiptOf(rows.slice(0, 1))?.['id']).toBe(1);
});
