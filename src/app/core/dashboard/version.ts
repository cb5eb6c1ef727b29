/** Compares part by part as whole numbers; a part that is missing or no number counts as 0. */
export function isLater(version: string, installed: string): boolean {
  const parts = (text: string) => text.split('.').map((part) => parseInt(part, 10) || 0);
  const [a, b] = [parts(version), parts(installed)];
  for (let i = 0; i < Math.max(a.length, b.length); i++) {
    const difference = (a[i] ?? 0) - (b[i] ?? 0);
    if (difference) return difference > 0;
  }
  return false;
}
