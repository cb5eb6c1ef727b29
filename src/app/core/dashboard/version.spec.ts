import { isLater } from './version';

describe('The version check', () => {
  it.each([
    ['3.10', '3.9', true],
    ['3.9', '3.10', false],
    ['3.9.0', '3.9', false],
    ['3.9.1', '3.9', true],
    ['4', '3.9.9', true],
  ])('%s against installed %s: later is %s', (latest, installed, later) => {
    expect(isLater(latest, installed)).toBe(later);
  });
});
