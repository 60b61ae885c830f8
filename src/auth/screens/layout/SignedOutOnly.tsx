import { Redirect } from 'expo-router';
import type { ReactNode } from 'react';
import { useAuth } from '@/auth/useAuth';

/** Also how every sign-in ends: the session changes, and the screen in front leaves for the chat. */
export function SignedOutOnly({ children }: { children: ReactNode }) {
  return useAuth().isAuthenticated ? <Redirect href="/(tabs)/chat" /> : children;
}
