/**
 * A company may have an authenticating proxy in front of its servers, whose own sign-in runs out. It then answers every
 * request with a 401, or with a redirect to another host, which a browser reports as a lost connection.
 */
export interface AuthProxy {
  /** If the proxy's sign-in has run out, loads the page anew, which leads to it. Returns whether it has. */
  reloadIfSignedOut(): Promise<boolean>;
}

/** No phone gets through such a proxy: it has no page that could lead to the sign-in. */
export const authProxy: AuthProxy = { reloadIfSignedOut: async () => false };
