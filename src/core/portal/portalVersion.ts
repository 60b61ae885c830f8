import { asRecord, trimmedText } from '@/core/values/narrow';

export interface PortalVersion {
  version: string;
  commitHash: string | null;
}

export interface AppVersionDisplay {
  /** The portal's version. */
  headline: string | null;
  /** The app's version and build, and the portal's short commit. */
  diagnostic: string | null;
}

/** What a portal that was built without version data answers. */
const UNKNOWN = 'unknown';
const SHORT_COMMIT_LENGTH = 8;

export function normalizePortalVersion(answer: unknown): PortalVersion | null {
  const fields = asRecord(answer);
  const version = trimmedText(fields?.version);
  if (!version || version === UNKNOWN) return null;
  const commitHash = fields?.commitHash === UNKNOWN ? undefined : trimmedText(fields?.commitHash);
  return { version, commitHash: commitHash ?? null };
}

export function resolveAppVersionDisplay(
  portal: PortalVersion | null | undefined,
  appVersion: string | null | undefined,
  appBuild: string | null | undefined,
): AppVersionDisplay {
  const version = trimmedText(appVersion);
  const build = trimmedText(appBuild);
  const app = version && build ? `${version} (${build})` : version;
  const commit = trimmedText(portal?.commitHash)?.slice(0, SHORT_COMMIT_LENGTH);
  return {
    headline: trimmedText(portal?.version) ?? null,
    diagnostic: [app, commit].filter(Boolean).join(' · ') || null,
  };
}
