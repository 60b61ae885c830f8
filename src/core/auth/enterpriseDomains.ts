import { asList, asText, nonBlankText, recordsIn } from '@/core/values/narrow';
import { buildPortalBaseUrl, stripTrailingSlashes } from './portalAddress';

/** The organisation that an e-mail address belongs to. */
export type EnterpriseMatch = {
  displayName: string;
  portalUrl: string;
  instanceDomain: string;
  matchedDomain: string;
  /** The alias to pass as the sign-in hint. */
  identityProvider?: string;
  identityProviderName?: string;
};

export function extractEmailDomain(text: string): string | null {
  const email = text.trim().toLowerCase();
  const at = email.lastIndexOf('@');
  const domain = email.slice(at + 1);
  return at > 0 && domain.includes('.') && !/\s/.test(domain) ? domain : null;
}

export function portalUrlToInstanceDomain(portalUrl: string): string {
  return stripTrailingSlashes(portalUrl.trim().replace(/^https?:\/\//i, ''));
}

/** Whatever scheme was typed, an organisation's portal is addressed over HTTPS. */
export function normalizeEnterprisePortalUrl(typed: string): string | null {
  const instanceDomain = portalUrlToInstanceDomain(typed);
  return instanceDomain ? `https://${instanceDomain}` : null;
}

/** `records` is the portal's list as it came. The first record that lists the very domain wins. */
export function matchEnterpriseDomain(email: string, records: readonly unknown[]): EnterpriseMatch | null {
  const domain = extractEmailDomain(email);
  if (!domain) return null;

  for (const record of recordsIn(records)) {
    const portalUrl = nonBlankText(record.portal_url);
    const listsDomain = asList(record.email_domains).some((entry) => asText(entry)?.trim().toLowerCase() === domain);
    if (!portalUrl || !listsDomain) continue;

    const instanceDomain = portalUrlToInstanceDomain(portalUrl);
    return {
      displayName: nonBlankText(record.display_name) ?? nonBlankText(record.name) ?? instanceDomain,
      portalUrl: buildPortalBaseUrl(portalUrl),
      instanceDomain,
      matchedDomain: domain,
      identityProvider: nonBlankText(record.identity_provider),
      identityProviderName: nonBlankText(record.identity_provider_name),
    };
  }
  return null;
}
