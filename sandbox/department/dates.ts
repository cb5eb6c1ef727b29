/** A day in local time, counted from today, as "2026-06-01". */
export function day(fromToday = 0): string {
  const date = new Date();
  date.setDate(date.getDate() + fromToday);
  return date.toLocaleDateString('sv');
}

/** School years begin in June. */
const now = new Date();
const firstYear = now.getMonth() < 5 ? now.getFullYear() - 1 : now.getFullYear();
export const academicYear = { id: firstYear - 2014, name: `${firstYear}-${firstYear + 1}` };
