/** On `beforeinput`: no other key types anything. What is pasted stays as it is. */
export function digitKeys(event: Event) {
  const { inputType, data } = event as InputEvent;
  if (inputType === 'insertText' && /\D/.test(data ?? '')) event.preventDefault();
}

/** Leaves only digits in the field, and gives them. */
export function onlyDigits(field: HTMLIonInputElement): string {
  const digits = String(field.value ?? '').replace(/\D/g, '');
  field.value = digits;
  return digits;
}
