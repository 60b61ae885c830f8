import { router } from 'expo-router';
import { createListeners } from '@/api/listeners';

const showings = createListeners<void>();

/** Calls back when the user opens a chat, just before it comes to the front. */
export const onChatShown = showings.add;

/** Brings the one chat screen to the front, so that the browser's Back leads to the screen that it was opened from. */
export function showChatScreen(): void {
  showings.emit();
  router.navigate('/(tabs)/chat', { dangerouslySingular: true });
}
