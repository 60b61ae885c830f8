import { Redirect } from 'expo-router';
import type { ReactNode } from 'react';
import { useAuth } from '@/auth/useAuth';

/** Redirects to the chat once there is a session, which is how every sign-in flow ends. */
export function SignedOutOnly({ children }: { children: ReactNode }) {
  return useAuth().isAuthenticated ? <Redirect href="/(tabs)/chat" /> : children;
}
