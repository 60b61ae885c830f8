import { Redirect } from 'expo-router';

export function SettingsSupportScreen() {
  return <Redirect href="/settings/bug-report" />;
}
