import { classCards } from './class-cards';

it('counts the five events of classes 6 to 12, whatever the server adds or leaves out', () => {
  const Event = [
    { EventId: '1', total: 30 },
    { EventId: 1, total: 5 },
    { EventId: 7, total: 9 },
  ];
  const cards = classCards([
    { Class: 5, Section: 'A', TotalStrength: 20, Event },
    { Class: '8', Section: 'B', TotalStrength: 40, Event },
    { Class: 13, Section: 'A', TotalStrength: 20 },
    { Class: 12, Section: 'A', TotalStrength: 20 },
  ]);
  expect(cards.map(({ name, events }) => [name, ...events.map(({ total }) => total)])).toEqual([
    ['VIII - B', 30, 0, 0, 0, 0],
    ['XII - A', 0, 0, 0, 0, 0],
  ]);
});
