export const DEFAULT_ENCRYPTION_CONFIG = {
  /** Rounds of PBKDF2. */
  iterations: 100_000,
  /** In bytes. */
  saltLength: 16,
  /** In bytes. */
  ivLength: 12,
  /** In bits. */
  tagLength: 128,
} as const;
