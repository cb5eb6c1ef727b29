import { boysThenGirls } from './boys-first';

it('Boys stand before girls, and nobody is left out', () => {
  const pupils = [
    { name: 'Nila', gender: '2' },
    { name: 'Aadhi', gender: 3 },
    { name: 'arun', gender: 1 },
    { name: 'Zubin', gender: 'Male' },
    { name: 'Devi', gender: 'Female' },
  ];
  expect(boysThenGirls(pupils).map(({ name }) => name)).toEqual(['Zubin', 'arun', 'Devi', 'Nila', 'Aadhi']);
});
