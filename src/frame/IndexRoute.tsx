import { Redirect } from 'expo-router';
import { useAuth } from '@/auth/useAuth';
import { Spinner } from '@/ui/feedback/Spinner';

export function IndexRoute() {
  const { isLoading, isAuthenticated } = useAuth();
  if (isLoading) return <Spinner fill size="large" />;
  return <Redirect href={isAuthenticated ? '/(tabs)/chat' : '/(auth)/login'} />;
}
