/**
 * A company may have an authenticating proxy in front of its servers, whose own sign-in runs out. It then answers every
 * request with a 401, or with a redirect to another host, which a browser reports as a lost connection.
 */
export interface AuthProxy {
  /** Reloads the page if the proxy's sign-in has run out: the proxy then asks for a new one. Returns whether it had. */
  reloadIfSignedOut(): Promise<boolean>;
}

/** No phone gets through such a proxy: it has no page that could lead to the sign-in. */
export const authProxy: AuthProxy = { reloadIfSignedOut: async () => false };
