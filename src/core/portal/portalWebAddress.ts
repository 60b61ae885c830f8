import { stripTrailingSlashes } from '@/core/auth/portalAddress';

export function normalizePortalBase(address: string): string {
  return stripTrailingSlashes(address.trim());
}

export function buildPortalWebUrl(baseAddress: string, path = ''): string {
  const separator = path === '' || path.startsWith('/') ? '' : '/';
  return normalizePortalBase(baseAddress) + separator + path;
}

/** The host with its port. An address without a web scheme stays whole. */
export function portalDisplayHost(baseAddress: string): string {
  const base = normalizePortalBase(baseAddress);
  return /^https?:\/\/([^/]*)/i.exec(base)?.[1] ?? base;
}
