export type Authorization = {
  /** The identity provider that the consent page imitates. */
  provider: string;
  email: string;
  callback: string;
  state?: string;
  /** Set for OpenID Connect, where the callback carries a code in place of tokens. */
  openId?: { clientId: string; codeChallenge: string; isGranted: boolean };
  openerOrigin?: string;
};
