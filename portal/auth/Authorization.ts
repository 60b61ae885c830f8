export type Authorization = {
  /** Who the page speaks for. */
  provider: string;
  email: string;
  callback: string;
  state?: string;
  /** Set for OpenID Connect, where the callback carries a code in place of tokens. */
  openId?: { clientId: string; codeChallenge: string; isGranted: boolean };
  openerOrigin?: string;
};
