import { onTestFinished } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { resetAuthLoopBreaker } from '@/api/session/forceLogout';
import { saveSession } from '@/api/session/tokenStore';
import { mobileConfig } from '@/platform/buildSettings/buildSettings.fake';
import { startPortal, type PortalOptions, type RunningPortal } from '../../portal/startPortal.ts';

/** A local portal of this test's own, as the app's public portal. It is closed when the test ends. */
export async function signedOutPortal(options?: PortalOptions): Promise<RunningPortal> {
  const portal = await startPortal(options);
  mobileConfig.portalBaseUrl = portal.url;
  onTestFinished(async () => {
    queryClient.clear();
    resetAuthLoopBreaker();
    await portal.close();
  });
  return portal;
}

/** Stores a session of the demo account, or of `email`'s. */
export function signInAt(portal: RunningPortal, email?: string): Promise<void> {
  return saveSession({ instanceDomain: portal.url, clientId: null, tokens: portal.control.issueTokens(email) });
}

export async function signedInPortal(options?: PortalOptions): Promise<RunningPortal> {
  const portal = await signedOutPortal(options);
  await signInAt(portal);
  return portal;
}
