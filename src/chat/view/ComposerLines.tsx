import { StyleSheet, View } from 'react-native';
import { handleCancelEdit } from '@/chat/branching/editMode';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { isAnswerDue, lastUnsentOf } from '@/chat/state/chatEntries';
import { useScreenState } from '@/chat/state/screenState';
import { classifyTurnError } from '@/core/chat-turn/classifyTurnError';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { InlineError } from '@/ui/feedback/InlineError';
import { actionBesideMessage, messageBesideAction } from '@/ui/layout/wrappingItem';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import type { OpenChat } from './useOpenChat';

function EditBanner() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={[styles.banner, { backgroundColor: colors.primarySoft }]}>
      <AlertText variant="caption" role="status" style={messageBesideAction()}>
        {t('common.chat.editing.banner')}
      </AlertText>
      <Pressable role="button" hitSlop={spacing.md} onPress={handleCancelEdit} style={styles.cancel}>
        <AppText variant="caption" color={colors.link} style={styles.cancelLabel}>
          {t('common.chat.editing.cancel')}
        </AppText>
      </Pressable>
    </View>
  );
}

function TurnError({ chat: { entry, isStreaming, sendFlow } }: { chat: OpenChat }) {
  const { t } = useTranslation();
  const unsent = lastUnsentOf(entry);
  const error = unsent?.error ?? entry?.failure?.error;
  if (!error) return null;
  if (!isStreaming && !unsent && isAnswerDue(entry))
    return <InlineError message={t('common.chat.turn.answerDue')} isRetrying />;

  const kind = classifyTurnError(error);
  const canRetry = !isStreaming && Boolean(unsent?.error ?? entry?.failure?.retry);
  return (
    <InlineError
      message={kind ? t(`common.chat.errors.${kind}`) : error}
      onRetry={canRetry ? () => void handleRetryLastSend() : undefined}
      retryLabel={t('common.chat.errors.retrySend')}
      isRetrying={canRetry && sendFlow !== undefined}
    />
  );
}

/** The notice, the edit banner and the errors above the composer. */
export function ComposerLines({ chat }: { chat: OpenChat }) {
  const { colors } = useTheme();
  const { notice, editTarget, sendError } = useScreenState();
  return (
    <>
      {notice !== null && (
        <AlertText variant="caption" role="status" color={colors.textMuted}>
          {notice}
        </AlertText>
      )}
      {editTarget && <EditBanner />}
      <InlineError message={sendError} />
      <TurnError chat={chat} />
    </>
  );
}

const styles = StyleSheet.create({
  banner: {
    minHeight: 44,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: spacing.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radius.md,
  },
  cancel: { ...actionBesideMessage, paddingVertical: spacing.xs, borderRadius: radius.sm },
  cancelLabel: { fontWeight: '700' },
});
