import { useEffect, useEffectEvent, useState } from 'react';
import { useAuth } from '@/auth/useAuth';

/** The session's error, but never one that an earlier screen or attempt left behind. */
export function useFreshAuthError(): string | null {
  const { error, clearAuthError } = useAuth();
  const [isLeftOver, setIsLeftOver] = useState(error !== null);
  if (isLeftOver && error === null) setIsLeftOver(false);

  const clear = useEffectEvent(clearAuthError);
  useEffect(() => clear(), []);
  return isLeftOver ? null : error;
}
