import type { ReactNode } from 'react';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';

/** One screen shows every chat, so a chat that can't be rendered must not keep the user from the others. */
export function ChatErrorBoundary({ children }: { children: ReactNode }) {
  const conversationId = useAppStore((state) => state.activeConversationId);
  const { openNewChat } = useConversationNavigation();
  return (
    <ScreenErrorBoundary shows={conversationId} showOther={openNewChat}>
      {children}
    </ScreenErrorBoundary>
  );
}
