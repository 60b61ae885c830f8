/**
 * A company may have a gate in front of its servers, with a sign-in of its own that runs out. The closed gate answers
 * every request with a 401, or with a redirect to another host, which a browser reports as a lost connection.
 */
export interface CompanyGate {
  /** If the gate is closed, loads the page anew, which leads to its sign-in. Returns whether it is. */
  reloadIfClosed(): Promise<boolean>;
}

/** No phone gets through such a gate: it has no page that could lead to the sign-in. */
export const companyGate: CompanyGate = { reloadIfClosed: async () => false };
