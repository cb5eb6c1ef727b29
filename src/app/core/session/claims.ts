import { UserSession } from './user-session.service';

/** The payload of a login token. It is read, not verified: the device holds no key. */
export function claimsOf(token: string): UserSession {
  const payload = token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/');
  const bytes = Uint8Array.from(atob(payload), (c) => c.charCodeAt(0));
  return JSON.parse(new TextDecoder().decode(bytes));
}
