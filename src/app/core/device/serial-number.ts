/** The device's hardware serial number. Phones tell it only to apps that a plugin helps: "unknown" for all others. */
export function serialNumber(): string {
  const { device } = globalThis as { device?: { serial?: string } };
  return device?.serial || 'unknown';
}
