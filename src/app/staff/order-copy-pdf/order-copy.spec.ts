import { detailsOf, headingOf, orderDate, orderQuery } from './order-copy';

it.each([
  ['<p>Order</p>', { text: 'Order', bold: false }],
  ['<p style="margin: 0"><b>Order &amp; copy</b></p>', { text: 'Order &amp; copy', bold: true }],
  ['Order<br>', undefined],
  [null, undefined],
])('The heading of %j is %j', (header, heading) => {
  expect(headingOf(header)).toEqual(heading);
});

it('An order bears its day, but for one counselling that of the copy', () => {
  vi.useFakeTimers({ now: Date.UTC(2026, 2, 5, 23, 30) });
  expect(orderDate({ counselling_id: '120', FromDate: '2026-01-31' })).toBe('31/01/2026');
  expect(orderDate({ counselling_id: 87, FromDate: '2026-01-31' })).toBe('05/03/2026');
  vi.useRealTimers();
});

it('The department is asked by location, and by subject only for posts that have one', () => {
  const row = { Counselling: 120, District: '16', Location: 1, TeacherId: 1002, Subject: 3 };
  expect(orderQuery({ row, entry: { DesigId: 11 } })).toMatchObject({ RcFlag: '2', subject: 3 });
  expect(orderQuery({ row: { ...row, District: 1 }, entry: { DesigId: 41 } })).toMatchObject({
    RcFlag: 1,
    subject: 'null',
  });
});

it.each([
  ['1', 2, 6, 'பெயர்'],
  [2, 2, 6, 'மாறுதல் செய்யப்படும் பதவி & பாடம்'],
  [3, '3', 7, 'பதவி உயர்வு வழங்கப்படும் இடம்'],
  ['4', 2, 4, 'குறிப்பு எண்'],
])('An order of type %j in a counselling of type %j has %i lines', (type, counsellingType, count, label) => {
  const labels = detailsOf({ row: {}, entry: { counsellingType }, order: { counsellingType: type } }).map(([l]) => l);
  expect(labels.length).toBe(count);
  expect(labels).toContain(label);
});
