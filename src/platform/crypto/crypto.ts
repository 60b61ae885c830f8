import * as NativeCrypto from 'expo-crypto';

export interface Crypto {
  randomUuid(): string;
  randomBytes(count: number): Uint8Array;
  /** The SHA-256 digest of the text's UTF-8 bytes. */
  sha256(text: string): Promise<Uint8Array>;
}

export const crypto: Crypto = {
  randomUuid: () => NativeCrypto.randomUUID(),
  randomBytes: (count) => NativeCrypto.getRandomValues(new Uint8Array(count)),
  sha256: async (text) =>
    new Uint8Array(
      await NativeCrypto.digest(NativeCrypto.CryptoDigestAlgorithm.SHA256, new TextEncoder().encode(text)),
    ),
};
