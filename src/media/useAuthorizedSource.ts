import { useEffect, useEffectEvent, useState } from 'react';
import { bindSession } from '@/api/session/bindSession';
import { isPortalPath, resolveAuthorizedSource, type AuthorizedMediaSource } from './authorizedSource';

/** True where a view loads its source piece by piece, so that showing it costs nothing before it plays. */
export const viewsStreamSources: boolean = true;

async function resolveWithFreshToken(uri: string | null | undefined) {
  // The view sends the token by itself and can't repeat its request after a 401.
  if (uri && isPortalPath(uri)) await bindSession().freshAccessToken();
  return resolveAuthorizedSource(uri);
}

/** The source under which an image or video view can load `uri`. The previous one stays until the new one is known. */
export function useAuthorizedSource(
  uri: string | null | undefined,
  onFailure?: () => void,
): AuthorizedMediaSource | null {
  const [source, setSource] = useState<AuthorizedMediaSource | null>(null);
  const failed = useEffectEvent(() => onFailure?.());

  useEffect(() => {
    let current = true;
    resolveWithFreshToken(uri).then(
      (resolved) => current && setSource(resolved),
      () => current && failed(),
    );
    return () => void (current = false);
  }, [uri]);

  return source;
}
