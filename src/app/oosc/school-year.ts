/** The year that began last, when years begin with this month (from 0): "2025-2026". */
export function schoolYear(firstMonth: number, now: Date): string {
  const first = now.getFullYear() - Number(now.getMonth() < firstMonth);
  return `${first}-${first + 1}`;
}
