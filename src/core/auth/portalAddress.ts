export function isAbsoluteAddress(address: string): boolean {
  return /^https?:\/\//i.test(address);
}

export function stripTrailingSlashes(address: string): string {
  return address.replace(/\/+$/, '');
}

/** A portal's address with a scheme and without a slash at its end. A bare host is reached over HTTPS. */
export function buildPortalBaseUrl(address: string): string {
  const bare = stripTrailingSlashes(address.trim());
  return bare === '' || isAbsoluteAddress(bare) ? bare : `https://${bare}`;
}
