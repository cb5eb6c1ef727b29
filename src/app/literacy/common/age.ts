import { today } from '../../core/ui/day';

/** Whole years between two days, as people count them. Nothing without a birthday. */
export function ageOn(birth: string | null | undefined, day = today()): number | '' {
  if (!birth) return '';
  const hadBirthday = day.slice(5) >= birth.slice(5);
  return Number(day.slice(0, 4)) - Number(birth.slice(0, 4)) - (hadBirthday ? 0 : 1);
}
