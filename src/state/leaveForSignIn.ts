import { router } from 'expo-router';

/** Goes to the sign-in hub and drops every screen underneath. */
export function leaveForSignIn(): void {
  if (router.canDismiss()) router.dismissAll();
  router.replace('/(auth)/login');
}
