/** Everything that the app keeps in the secure store. */
export const secureKeys = {
  tokens: 'brimora.mobile.tokens',
  instanceDomain: 'brimora.mobile.instanceDomain',
  authClientId: 'brimora.mobile.authClientId',
} as const;

export type SecureKey = (typeof secureKeys)[keyof typeof secureKeys];
