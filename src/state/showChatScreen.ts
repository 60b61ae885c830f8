import { router } from 'expo-router';

const CHAT_ROUTE = '/(tabs)/chat';

export function showChatScreen(): void {
  // From a screen that covers the tabs, a push would mount a second chat screen beside the first.
  if (router.canDismiss()) router.dismissTo(CHAT_ROUTE);
  else router.push(CHAT_ROUTE);
}
