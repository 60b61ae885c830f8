import { router, useFocusEffect } from 'expo-router';

function leave(): void {
  if (router.canDismiss()) router.dismissAll();
  router.replace('/(auth)/login');
}

/** A redirect to the sign-in hub that also drops the screens underneath. It acts only on the screen in front. */
export function LeaveForSignIn(): null {
  useFocusEffect(leave);
  return null;
}
