import { useIsFocused } from 'expo-router';
import { ShareChatSheet } from '@/chat-list/ShareChatSheet';
import { ChatSettingsSheet } from '@/chat-settings/ChatSettingsSheet';
import { ConversationSettingsSheet } from '@/chat-settings/ConversationSettingsSheet';
import { ModelPickerSheet } from '@/chat-settings/ModelPickerSheet';
import { handleSelectModel } from '@/chat/choices/handleSelectModel';
import { handleToggleMediaTool } from '@/chat/choices/mediaTools';
import { ChatMentionSheet } from '@/chat/mentions/ChatMentionSheet';
import { closeSheet, useScreenState } from '@/chat/state/screenState';
import { chatKey } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import type { ComposerFileMetadata } from '@/core/uploads/types';
import { asText } from '@/core/values/narrow';
import { noteChatChoice } from '@/state/chatChoice';
import { ToolsSheet } from '@/tools/ToolsSheet';
import { MessageSheets } from './MessageSheets';
import { OrvanePreviewSheet } from './OrvanePreviewSheet';
import type { OpenChat } from './useOpenChat';

function attach(files: ComposerFileMetadata[]): void {
  noteChatChoice();
  composerUploads.addFiles(files);
}

export function ChatSheets({ chat }: { chat: OpenChat }) {
  const { conversation, catalog, displayedModel, sendFlow } = chat;
  const preview = sendFlow?.preview;
  const { sheet, regenerateMessage, mediaToolError } = useScreenState();
  // A check that ends while another screen is in front shows its result once the user is back.
  const isFocused = useIsFocused();
  const settingsKey = chatKey(chat.conversationId);
  const picker = {
    models: catalog,
    defaultModelId: chat.defaultModelId,
    selectedModelId: displayedModel?.id,
    showContextWindow: chat.chatView === 'advanced',
  };

  return (
    <>
      <ModelPickerSheet
        {...picker}
        visible={sheet === 'modelPicker'}
        mode={regenerateMessage ? 'regenerate' : 'default'}
        onSelect={handleSelectModel}
        onClose={() => closeSheet('modelPicker')}
      />
      <ConversationSettingsSheet
        {...picker}
        visible={sheet === 'conversationSettings'}
        settingsKey={settingsKey}
        model={displayedModel}
        onSelectModel={handleSelectModel}
        onClose={() => closeSheet('conversationSettings')}
      />
      <ChatSettingsSheet
        visible={sheet === 'chatSettings'}
        conversationId={settingsKey}
        // The account may ask for "secure", which nobody knows before its settings are read.
        imageProcessingMode={
          asText(conversation?.metadata?.imageProcessingMode) ??
          (chat.account ? chat.account.imageProcessingMode : 'secure')
        }
        selectedModel={displayedModel}
        onAttach={attach}
        onClose={() => closeSheet('chatSettings')}
      />
      <ChatMentionSheet plugins={chat.plugins} />
      <ToolsSheet
        visible={sheet === 'tools'}
        controller={chat.tools}
        plugins={chat.plugins}
        mediaSection={{
          displayedToolIds: chat.displayedToolIds,
          onToggle: (toolId) => void handleToggleMediaTool(toolId),
          error: mediaToolError,
        }}
        onClose={() => closeSheet('tools')}
      />
      <ShareChatSheet visible={sheet === 'share'} conversation={conversation} onClose={() => closeSheet('share')} />
      <MessageSheets messages={chat.messages} conversation={conversation} />
      <OrvanePreviewSheet
        visible={isFocused && preview !== undefined}
        metadata={preview?.metadata ?? null}
        checkFailed={preview?.checkFailed}
        onConfirm={() => preview?.answer(true)}
        onCancel={() => preview?.answer(false)}
      />
    </>
  );
}
