import { useEffect, useState } from 'react';
import { getBaseUrl } from '@/api/client/baseUrl';
import { logWarning } from '@/platform/log';

/** The address of the portal that the user signed in to; null until it has been read, and when that fails. */
export function useBaseUrl(): string | null {
  const [baseUrl, setBaseUrl] = useState<string | null>(null);
  useEffect(() => {
    getBaseUrl().then(setBaseUrl, (error: unknown) => logWarning('settings', 'The address could not be read', error));
  }, []);
  return baseUrl;
}
