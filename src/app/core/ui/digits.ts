/** Leaves only digits in the field, and gives them. */
export function onlyDigits(field: HTMLIonInputElement): string {
  const digits = String(field.value ?? '').replace(/\D/g, '');
  field.value = digits;
  return digits;
}
