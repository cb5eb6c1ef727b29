import { hash } from 'node:crypto';
import { jwtVerify, SignJWT, type JWTPayload } from 'jose';
import settings from '../../src/assets/settings.json' with { type: 'json' };

/** The same key at every start: a restart of the sandbox logs nobody out. */
const key = hash('sha256', `sandbox ${settings.authorization}`, 'buffer');

const now = () => (performance.timeOrigin + performance.now()) / 1000;

export function createTokens() {
  let expiredUntil = 0;

  return {
    give: (claims: JWTPayload) =>
      new SignJWT(claims)
        .setProtectedHeader({ alg: 'HS256' })
        .setIssuedAt(now())
        .setExpirationTime('5 years')
        .sign(key),

    /** The token's claims, or nothing when it is missing, false or expired. */
    async read(token: unknown) {
      try {
        const { payload } = await jwtVerify(String(token), key);
        return payload.iat! > expiredUntil ? payload : undefined;
      } catch {
        return undefined;
      }
    },

    expire: () => {
      expiredUntil = now();
    },
  };
}

export type Tokens = ReturnType<typeof createTokens>;
