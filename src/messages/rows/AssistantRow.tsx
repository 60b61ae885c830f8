import { useContext, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { isFailedAnswer } from '@/core/chat-turn/storedAnswers';
import { directionOfQuestion } from '@/core/markdown/textDirection';
import { shouldShowAssistantActions } from '@/core/message-list/assistantActions';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { MOBILE_CONVERSATION_PDF_DOWNLOAD_ENABLED } from '@/core/message-list/conversationActions';
import { resolveUserBubbleText, wasStopped } from '@/core/message-list/messageFields';
import type { ChatMessage } from '@/core/messages/types';
import { useTranslation } from '@/i18n/useTranslation';
import { AssistantMessageActions } from '@/messages/actions/AssistantMessageActions';
import { AssistantActivityCard } from '@/messages/activity/AssistantActivityCard';
import { useAssistantActivity } from '@/messages/activity/useAssistantActivity';
import { ChatStatusRow } from '@/messages/ChatStatusRow';
import { messageText } from '@/theme/messageTypography';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { AppText } from '@/ui/text/AppText';
import { AnswerParts, UnansweredMediaCall } from './AnswerParts';
import { RowBranches } from './RowBranches';
import { RowSettingsContext } from './RowSettingsContext';
import { useAnswerView } from './useAnswerView';

const neverChanges = () => () => {};

export function AssistantRow({ row }: { row: MessageRow }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { liveText, hasFailed, onOpenWebget, onOpenWebsearch } = useContext(RowSettingsContext);
  const direction = row.question && directionOfQuestion(resolveUserBubbleText(row.question));
  const { pieces, displayText, parts, awaitsMedia } = useAnswerView(row, liveText, direction);
  const activity = useAssistantActivity({ message: row.message, pieces, isStreaming: row.isStreaming });
  const isThinking = row.isStreaming && parts.length === 0 && !activity.isBusy;
  const author = t('common.chat.messages.fromAssistant');
  const isStopped = wasStopped(row.message);
  const isFailed = isFailedAnswer(row.message);
  // What was cut off may end in the middle of a bold word or a link, as a text that grows does.
  const isUnfinished = isStopped || isFailed || (row.isStreaming && !activity.isBusy);
  const isToldElsewhere = hasFailed && row.isLast;

  return (
    <View role="article" aria-label={author} aria-busy={row.isStreaming}>
      <AssistantActivityCard
        messageKey={row.key}
        model={activity}
        onOpenWebget={onOpenWebget}
        onOpenWebsearch={onOpenWebsearch}
      />
      <AnswerParts parts={parts} direction={direction} rowKey={row.key} isUnfinished={isUnfinished} />
      {isThinking && <ChatStatusRow leading={<Spinner />} label={t('common.chat.streamingThinking')} />}
      {awaitsMedia && row.isLast && !row.isStreaming && <UnansweredMediaCall />}
      <RowBranches branches={row.branches} isStreaming={row.isStreaming} />
      {!row.isStreaming && (isStopped || (isFailed && !isToldElsewhere)) && (
        <AppText color={colors.textMuted} style={styles.stopped}>
          {t(isStopped ? 'common.chat.generationStopped' : 'common.chat.turn.answerFailed')}
        </AppText>
      )}
      {shouldShowAssistantActions(row.isStreaming) && <RowActions row={row} content={displayText} />}
    </View>
  );
}

function RowActions({ row, content }: { row: MessageRow; content: string }) {
  const { message, index, carriesConversationActions } = row;
  const settings = useContext(RowSettingsContext);
  const { onRegenerate, subscribeToAudioState = neverChanges, getMessageAudioState } = settings;
  const audioState = useSyncExternalStore(subscribeToAudioState, () => getMessageAudioState?.(message, index));
  const forThisRow = (callback?: (message: ChatMessage, index: number) => void) =>
    callback && (() => callback(message, index));

  return (
    <AssistantMessageActions
      chatView={settings.chatView}
      content={content}
      // The chat refuses it for an answer that was stopped.
      showRegenerate={!settings.isStreaming && !wasStopped(message)}
      showShare={carriesConversationActions}
      showDownload={carriesConversationActions && MOBILE_CONVERSATION_PDF_DOWNLOAD_ENABLED}
      showAudio={settings.ttsEnabled === true}
      audioState={audioState}
      onShare={settings.onOpenShareConversation}
      onDownload={settings.onDownloadConversation}
      onRegenerate={onRegenerate && (() => onRegenerate(message))}
      onFlag={forThisRow(settings.onOpenFlagMessage)}
      onInfo={forThisRow(settings.onOpenMessageInfo)}
      onAudioToggle={forThisRow(settings.onToggleTtsPlayback)}
      onAudioOptions={forThisRow(settings.onOpenTtsOptions)}
    />
  );
}

const styles = StyleSheet.create({ stopped: { ...messageText.note, marginTop: spacing.sm, textAlign: 'right' } });
