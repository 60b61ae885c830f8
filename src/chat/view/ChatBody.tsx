import { StyleSheet, View } from 'react-native';
import { viewRequests } from '@/chat/state/screenState';
import { changeComposerText } from '@/chat/state/visit';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { ChatEmptyView } from '@/messages/ChatEmptyView';
import { useAppStore } from '@/state/useAppStore';
import { spacing } from '@/theme/scales';
import { InlineError } from '@/ui/feedback/InlineError';
import { hasFailedToLoad } from '@/ui/feedback/LoadedView';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { chatColumn } from '@/ui/layout/chatColumn';
import { ConversationSkeleton } from './ConversationSkeleton';
import type { ChatParts, OpenChat } from './useOpenChat';

function handleSelectPrompt(text: string): void {
  changeComposerText(text);
  viewRequests.emit('focusComposer');
}

type Props = { chat: OpenChat; parts: ChatParts; isRestoringSession: boolean };

/** Renders the messages between header and composer, or a skeleton, an error or the empty view in their place. */
export function ChatBody({ chat, parts, isRestoringSession }: Props) {
  const { t } = useTranslation();
  const hasText = useAppStore((state) => state.draftMessage.trim() !== '');
  const orvaneDetecting = chat.sendFlow?.isDetecting === true;
  const hasMessages = chat.messages.length > 0 || chat.isStreaming;

  // An unsent message alone would look like the whole chat.
  const isUnread = !chat.conversation && !chat.entry?.stored.length && !chat.isStreaming;

  if (isRestoringSession || (chat.isLoading && isUnread)) return <ConversationSkeleton />;
  if (chat.loadError && isUnread) {
    const message = failureText(chat.loadError, t('common.chat.turn.loadFailed'));
    return (
      <View style={styles.failure}>
        <InlineError message={message} onRetry={() => void chat.reload()} />
      </View>
    );
  }
  if (!hasMessages && !hasText && !orvaneDetecting) return <ChatEmptyView onSelectPrompt={handleSelectPrompt} />;
  if (hasFailedToLoad(parts)) {
    return (
      <View style={styles.failure}>
        <LoadFailure query={parts} />
      </View>
    );
  }
  // In a new chat, a skeleton would flash up while the first letters are typed.
  if (!parts.data) return hasMessages ? <ConversationSkeleton /> : null;
  // A list opens at its end only if it has messages from the start, so the first ones mount a new list.
  return <parts.data.ChatMessages key={`${chat.conversationId}-${hasMessages}`} chat={chat} />;
}

const styles = StyleSheet.create({
  failure: { ...chatColumn, flex: 1, justifyContent: 'center', padding: spacing.lg },
});
