import { Code } from './envelope';

/** Also for a value in a path. */
export const encode = (value: Code) =>
  encodeURIComponent(String(value ?? '')).replace(/[!'()*]/g, (c) => `%${c.charCodeAt(0).toString(16).toUpperCase()}`);

/** Joins an address and its query, in the order given. */
export function withQuery(address: string, query: Record<string, Code> = {}): string {
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encode(value)}`);
  return pairs.length ? `${address}?${pairs.join('&')}` : address;
}
