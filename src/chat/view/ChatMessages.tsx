import { useContext, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { handleEditUserMessage } from '@/chat/branching/editMode';
import { handleRegenerate } from '@/chat/branching/regenerate';
import { handleBranchChange } from '@/chat/branching/switchBranch';
import { handleDownloadConversation } from '@/chat/export/handleDownloadConversation';
import { useSpeechRowSettings } from '@/chat/speech/useSpeechRowSettings';
import { isAnswering, isAnswerSought } from '@/chat/state/chatEntries';
import { openSheet } from '@/chat/state/screenState';
import { useChatStreaming } from '@/chat/turn/useChatStreaming';
import { placeStreamingAnswer } from '@/core/chat-turn/placeStreamingAnswer';
import { normalizeActivePathMessages } from '@/core/dialog/branching/normalizeActivePathMessages';
import { getMessageListBottomInset } from '@/core/message-list/scrollRules';
import { ChatMessageList } from '@/messages/ChatMessageList';
import { ScrollToBottomButton } from '@/messages/ScrollToBottomButton';
import type { ChatMessageListHandle, LiveText } from '@/messages/types';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { IsVisibleStoreContext } from '@/ui/layout/VisibilityProvider';
import type { OpenChat } from './useOpenChat';
import { useViewRequest } from './useViewRequest';

const liveText: LiveText = {
  subscribe: useChatStreaming.subscribe,
  get: () => useChatStreaming.getState().streamedText,
};

/** The open conversation's list, with the button that leads back to its end. */
export function ChatMessages({ chat }: { chat: OpenChat }) {
  const { messages, isStreaming, entry, sendFlow } = chat;
  const regenerateTarget = entry?.turn?.regeneration?.target;
  const isBranchFixed = sendFlow?.isInComposer || (entry && (isAnswering(entry) || entry.branchSwitch !== undefined));
  const speech = useSpeechRowSettings();
  const list = useRef<ChatMessageListHandle>(null);
  const [isFarFromEnd, setFarFromEnd] = useState(false);
  // Above the keyboard of a phone held sideways, the button would leave the list no height, and a list without height
  // asks for no button: it would come and go for ever.
  const [hasRoomForButton, setHasRoomForButton] = useState(true);
  const showScrollToBottom = isFarFromEnd && hasRoomForButton;
  const visibility = useContext(IsVisibleStoreContext);
  useViewRequest('followToEnd', () => visibility.getState() && list.current?.followToEnd());
  useViewRequest('jumpToEnd', () => list.current?.jumpToEnd());

  const settled = useMemo(() => normalizeActivePathMessages(messages), [messages]);
  const streaming = useMemo(
    () => (isStreaming ? placeStreamingAnswer(settled, regenerateTarget) : undefined),
    [settled, isStreaming, regenerateTarget],
  );

  return (
    <View
      onLayout={({ nativeEvent }) =>
        setHasRoomForButton(nativeEvent.layout.height >= 2 * getMessageListBottomInset(true))
      }
      style={[styles.body, { paddingBottom: getMessageListBottomInset(showScrollToBottom) }]}
    >
      <ScrollFade />
      <ChatMessageList
        {...speech}
        ref={list}
        conversationId={chat.conversationId}
        messages={streaming?.messages ?? settled}
        isStreaming={isStreaming}
        streamingMessageIndex={streaming?.streamingIndex}
        liveText={liveText}
        catalog={chat.catalog}
        chatView={chat.chatView}
        conversationBranchMeta={chat.conversation}
        branchSwitchDisabled={isBranchFixed}
        switchingBranchOf={entry?.branchSwitch?.ownerNodeId}
        isPreparingMedia={entry?.isPending || Boolean(entry?.mediaWorkCount)}
        orvaneDetecting={sendFlow?.isDetecting}
        hasFailed={entry?.failure !== undefined}
        isAnswerSought={!isStreaming && entry && isAnswerSought(entry)}
        onShowScrollToBottomChange={setFarFromEnd}
        onBranchChange={(placement, branchIndex) => void handleBranchChange(placement, branchIndex)}
        onEditUserMessage={handleEditUserMessage}
        onRegenerate={handleRegenerate}
        onOpenMessageInfo={(message, messageIndex) => openSheet('info', { message, messageIndex })}
        onOpenFlagMessage={(message, messageIndex) => openSheet('flag', { message, messageIndex })}
        onOpenWebget={(yamlContent) => openSheet('webget', { yamlContent })}
        onOpenWebsearch={(yamlContents) => openSheet('websearch', { yamlContents })}
        onDownloadConversation={() => void handleDownloadConversation(chat.conversation, settled)}
        onOpenShareConversation={() => openSheet('share')}
      />
      <ScrollToBottomButton visible={showScrollToBottom} onPress={() => list.current?.scrollToEnd()} />
    </View>
  );
}

const styles = StyleSheet.create({ body: { flex: 1 } });
