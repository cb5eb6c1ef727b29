/** The body-mass index to one decimal, halves rounded up. Undefined for sizes that no pupil has. */
export function bmiOf(height: number, weight: number): number | undefined {
  const isValid = height >= 50 && height <= 200 && weight >= 8 && weight <= 120;
  if (!isValid) return undefined;
  const tenths = (weight * 100_000) / height ** 2;
  return Math.round(Number(tenths.toFixed(8))) / 10;
}
