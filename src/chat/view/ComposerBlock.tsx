import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { handleChangeText } from '@/chat/mentions/typeMention';
import { handleSend } from '@/chat/send/handleSend';
import { isModelComing } from '@/chat/state/portalData';
import { openSheet, setScreenState, useScreenState } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { AttachmentChips, type AttachmentChipsHandle } from '@/composer/AttachmentChips';
import { ChatComposer, type ChatComposerHandle } from '@/composer/ChatComposer';
import { useComposerUploads } from '@/composer/useComposerUploads';
import { useTranslation } from '@/i18n/useTranslation';
import { useComposerMentions } from '@/mentions/useComposerMentions';
import { MentionChipsRow } from '@/messages/MentionChipsRow';
import { useAppStore } from '@/state/useAppStore';
import { spacing } from '@/theme/scales';
import { AutoDetectChip } from '@/tools/AutoDetectChip';
import { keepTypingProps } from '@/ui/keyboard/keyboardProps';
import { chatColumn } from '@/ui/layout/chatColumn';
import { ComposerLines } from './ComposerLines';
import type { OpenChat } from './useOpenChat';
import { useViewRequest } from './useViewRequest';

/** Renders everything under the list. It is the only part of the screen that re-renders with a keystroke. */
export function ComposerBlock({ chat }: { chat: OpenChat }) {
  const { t } = useTranslation();
  const text = useAppStore((state) => state.draftMessage);
  const uploads = useComposerUploads();
  const mentions = useComposerMentions();
  const autoDetectedPluginIds = useScreenState((state) => state.autoDetectedPluginIds);
  const isEditing = useScreenState((state) => state.editTarget !== null);
  const isSheetOpen = useScreenState((state) => state.sheet !== null) || chat.sendFlow?.preview !== undefined;
  const composer = useRef<ChatComposerHandle>(null);
  const chips = useRef<AttachmentChipsHandle>(null);
  useViewRequest('focusComposer', () => composer.current?.focus());
  useViewRequest('showBlockingFile', () => chips.current?.showBlockingFile());
  const isReply = chat.messages.length > 0 || chat.isStreaming;

  function handleTyping(typed: string): void {
    const hasOpenedSheet = handleChangeText(typed);
    // On a device the sheet would come up underneath the editor.
    if (hasOpenedSheet) composer.current?.closeEditor();
  }

  function openSettingsOfModel(): void {
    // While the model is still being read, the settings open and fill in later. If it can't be read, picking one may be
    // the only way on.
    const willFillIn = chat.displayedModel || isModelComing(chat.conversationId);
    openSheet(willFillIn ? 'conversationSettings' : 'modelPicker');
  }

  return (
    <View {...keepTypingProps} style={[styles.block, isSheetOpen && styles.untouchable]}>
      <View style={styles.lines}>
        {/* An edited message carries no mentions: these wait for the text that comes back after it. */}
        {!isEditing && <MentionChipsRow mentions={mentions.mentions} onRemove={mentions.handleRemoveMention} />}
        <AttachmentChips
          ref={chips}
          attachments={uploads.attachments}
          onRemove={uploads.remove}
          onRetry={uploads.retry}
        />
        <AutoDetectChip
          pluginIds={autoDetectedPluginIds}
          onDismiss={() => setScreenState({ autoDetectedPluginIds: [] })}
        />
        <ComposerLines chat={chat} />
        {/* This empty child makes the `gap` follow the last line, too. Without a line there is none. */}
        <View />
      </View>
      <ChatComposer
        ref={composer}
        value={text}
        onChangeText={handleTyping}
        placeholder={t(isReply ? 'common.chat.replyPlaceholder' : 'common.chat.placeholder')}
        chatView={chat.chatView}
        disabled={chat.entry?.branchSwitch?.isWriting === true}
        isSending={chat.sendFlow !== undefined}
        isStreaming={chat.isStreaming}
        selectedModelName={chat.displayedModel?.name}
        toolAccess={chat.tools.toolAccess}
        onToolsPress={() => openSheet('tools')}
        onSend={() => void handleSend()}
        onStop={chatStreaming.stop}
        onModelPress={() => openSheet('modelPicker')}
        onConversationSettingsPress={openSettingsOfModel}
        onSettingsPress={() => openSheet('chatSettings')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // If the lines above the composer don't fit into the window, they are cut off, and not the composer's buttons.
  block: {
    ...chatColumn,
    flexShrink: 1,
    justifyContent: 'flex-end',
    paddingTop: spacing.xs,
    paddingBottom: spacing.md,
    paddingHorizontal: spacing.lg,
  },
  lines: { gap: spacing.sm },
  untouchable: { pointerEvents: 'none' },
});
