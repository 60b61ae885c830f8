import { useFocusEffect } from 'expo-router';
import { leaveForSignIn } from '@/state/leaveForSignIn';

/** A redirect to the sign-in hub that also drops the screens underneath. It acts only on the screen in front. */
export function LeaveForSignIn(): null {
  useFocusEffect(leaveForSignIn);
  return null;
}
