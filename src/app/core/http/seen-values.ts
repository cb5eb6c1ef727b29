import { Code } from './envelope';

/**
 * What a page knows of the server's records, by their ids: as it has shown them, and as it has sent them, with or without
 * an answer. If the server has anything else right before a save, it came from another phone: that is shown then, and not
 * overwritten.
 */
export class SeenValues {
  private readonly values = new Map<string, Set<string>>();

  /** As the page shows it now. */
  show(id: Code, value: unknown) {
    this.values.set(String(id), new Set([valueText(value)]));
  }

  /** Goes out now. It may arrive even if no answer comes. */
  send(id: Code, value: unknown) {
    this.values.get(String(id))?.add(valueText(value));
  }

  isFromElsewhere(id: Code, value: unknown): boolean {
    const seen = this.values.get(String(id));
    return !!seen && !seen.has(valueText(value));
  }
}

/** Values arrive as 1 or "1", and none as null or an empty text. */
export const valueText = (value: unknown) =>
  JSON.stringify(value ?? '', (_, part) => (typeof part === 'object' && part ? part : String(part ?? '').trim()));
