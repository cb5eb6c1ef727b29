/** Opens a web address outside the app. */
export function openOutside(address: string) {
  window.open(address, '_blank', 'noopener');
}
