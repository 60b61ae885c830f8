import { Stack } from 'expo-router';
import { useState } from 'react';
import { useAuth } from '@/auth/useAuth';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';

const FADE_IN = { animation: 'fade', animationDuration: 250 } as const;

export function AuthLayout() {
  const { colors } = useTheme();
  const { isLoading } = useAuth();
  // Only the first look-up is awaited: a browser sign-in counts as loading too, and its screen must stay.
  const [isSessionKnown, setIsSessionKnown] = useState(!isLoading);
  if (!isLoading && !isSessionKnown) setIsSessionKnown(true);

  if (!isSessionKnown) return <Spinner fill size="large" />;
  return (
    <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: colors.backgroundAlt } }}>
      <Stack.Screen name="login" options={FADE_IN} />
      <Stack.Screen name="login-public" options={FADE_IN} />
      <Stack.Screen name="login-enterprise" />
      <Stack.Screen name="signup-entry" options={FADE_IN} />
      <Stack.Screen name="signup" />
    </Stack>
  );
}
