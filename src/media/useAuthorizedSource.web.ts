import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { isPortalPath, type AuthorizedMediaSource } from './authorizedSource';
import { holdObjectUrl, peekObjectUrl } from './objectUrls';

export const viewsStreamSources = false;

/** A page's image and video elements send no bearer header, so a portal path is fetched and shown as an object URL. */
export function useAuthorizedSource(
  uri: string | null | undefined,
  onFailure?: () => void,
): AuthorizedMediaSource | null {
  const path = uri && isPortalPath(uri) ? uri : undefined;
  const [fetched, setFetched] = useState(() => path && peekObjectUrl(path));
  const failed = useEffectEvent(() => onFailure?.());

  useEffect(() => {
    if (!path) return undefined;
    let current = true;
    const { objectUrl, release } = holdObjectUrl(path);
    objectUrl.then(
      (address) => current && setFetched(address),
      () => current && failed(),
    );
    return () => {
      current = false;
      release();
    };
  }, [path]);

  const address = path ? fetched : uri;
  return useMemo(() => (address ? { uri: address } : null), [address]);
}
