import { router } from 'expo-router';

/** Brings the one chat screen to the front, so that the browser's Back leads to the screen that it was opened from. */
export function showChatScreen(): void {
  router.navigate('/(tabs)/chat', { dangerouslySingular: true });
}
