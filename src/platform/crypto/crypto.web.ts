import type { Crypto } from './crypto';

// Node has Web Crypto too, so tests run this implementation and need no fake.
export const crypto: Crypto = {
  randomUuid: () => globalThis.crypto.randomUUID(),
  randomBytes: (count) => globalThis.crypto.getRandomValues(new Uint8Array(count)),
  sha256: async (text) =>
    new Uint8Array(await globalThis.crypto.subtle.digest('SHA-256', new TextEncoder().encode(text))),
};
