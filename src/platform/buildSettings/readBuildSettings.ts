import { buildPortalWebUrl } from '@/core/portal/portalWebAddress';
import { nonBlankText } from '@/core/values/narrow';

export interface BuildSettings {
  /** The public portal: the address of every request until somebody signs in at an organisation's own. */
  portalBaseUrl: string;
  keycloakClientId: string;
  termsOfUseUrl: string;
  privacyPolicyUrl: string;
  /** Without one, source cards show no site icons and no outside service learns which sites were read. */
  faviconServiceUrl: string | undefined;
  appVersion: string | undefined;
  appBuild: string | undefined;
}

const DEFAULT_CLIENT_ID = 'sjrtewl-dgenzgi-svc';

export function readConfigString(value: unknown, fallback: string): string {
  return nonBlankText(value) ?? fallback;
}

/** `configured` holds the extra values of `app.config.ts`; `ownOrigin` is the page's, where there is a page. */
export function readBuildSettings(configured: Record<string, unknown>, ownOrigin?: string): BuildSettings {
  const portalBaseUrl = nonBlankText(configured.portalBaseUrl) ?? ownOrigin;
  if (!portalBaseUrl) throw new Error('This build names no portal. Set EXPO_PUBLIC_PORTAL_URL and build again.');
  const portalPage = (path: string) => buildPortalWebUrl(portalBaseUrl, path);

  return {
    portalBaseUrl,
    keycloakClientId: readConfigString(configured.keycloakClientId, DEFAULT_CLIENT_ID),
    termsOfUseUrl: readConfigString(configured.termsOfUseUrl, portalPage('/terms')),
    privacyPolicyUrl: readConfigString(configured.privacyPolicyUrl, portalPage('/privacy')),
    faviconServiceUrl: nonBlankText(configured.faviconServiceUrl),
    appVersion: nonBlankText(configured.appVersion),
    appBuild: nonBlankText(configured.appBuild),
  };
}
