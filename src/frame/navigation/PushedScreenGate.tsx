import { useState, type ReactNode } from 'react';
import { useAuth } from '@/auth/useAuth';
import { Spinner } from '@/ui/feedback/Spinner';
import { LeaveForSignIn } from './LeaveForSignIn';

/**
 * A pushed screen covers the main group, whose own redirect then never acts. So each has this gate:
 * it opens only with a session, and closes again on a forced logout. A sign-out that the screen asked
 * for leaves it open, since the account deletion still has its result to show.
 */
export function PushedScreenGate({ children }: { children: ReactNode }) {
  const { isAuthenticated, isLoading, signedOutNotice } = useAuth();
  const [hadSession, setHadSession] = useState(isAuthenticated);
  if (isAuthenticated && !hadSession) setHadSession(true);

  if (isAuthenticated || (hadSession && !signedOutNotice)) return children;
  return isLoading ? <Spinner fill size="large" /> : <LeaveForSignIn />;
}
