import { today } from '../../core/ui/day';

/** So many years back the wheels for a birthday begin. */
const ADULT = 40;

function yesterday(): string {
  const date = new Date(`${today()}T12:00`);
  date.setDate(date.getDate() - 1);
  return date.toLocaleDateString('sv');
}

/** How a day is asked for. */
export const DATE = { kind: 'date', placeholder: 'DD/MM/YYYY' } as const;
export const UNTIL_TODAY = { ...DATE, max: () => today() } as const;
export const BIRTHDAY = {
  ...DATE,
  max: yesterday,
  from: () => `${Number(today().slice(0, 4)) - ADULT}-01-01`,
} as const;
