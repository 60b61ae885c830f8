/*
 * This screen shows the open conversation, or a new chat. It only renders; its state outlasts it in stores.
 *
 *   state/      each conversation's entry, the screen's own fields, the visit of the open chat
 *   send/       from the tap to the request      branching/  edit, regenerate, branch switch
 *   request/    what a request carries           turn/       the controller that follows one answer
 *   answer/     each way a turn can end          opening/    switching chats, resuming, syncing
 *   drafts/     what the composer holds          outbox/     what was sent and isn't stored yet
 *   view/       the parts of the screen
 */
import { useFocusEffect } from 'expo-router';
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSessionRestore } from '@/chat/opening/useSessionRestore';
import { watchOpenChat } from '@/chat/opening/watchOpenChat';
import { closeSheet, screenState, setScreenState } from '@/chat/state/screenState';
import { sendFlowOf } from '@/chat/state/sendFlows';
import { ChatBody } from '@/chat/view/ChatBody';
import { ChatHeader } from '@/chat/view/ChatHeader';
import { ComposerBlock } from '@/chat/view/ComposerBlock';
import { LoadingSheet } from '@/chat/view/LoadingSheet';
import { useOpenChat, type ChatParts } from '@/chat/view/useOpenChat';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { useTheme } from '@/theme/useAppTheme';
import { KeyboardAvoidingView } from '@/ui/keyboard/KeyboardAvoidingView';

/** A browser's back button leaves the screen under an open sheet, which would stay over the next one. */
function closeSheetsOnLeaving() {
  return () => {
    const { sheet } = screenState();
    if (sheet) closeSheet(sheet);
    sendFlowOf(useAppStore.getState().activeConversationId)?.preview?.answer(false);
  };
}

export function ChatScreen({ parts }: { parts: ChatParts }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { top, bottom, left, right } = useSafeAreaInsets();
  const { openNewChat } = useConversationNavigation();
  const { isRestoringSession } = useSessionRestore();
  const chat = useOpenChat();
  useLayoutEffect(watchOpenChat, []);
  useFocusEffect(closeSheetsOnLeaving);

  function handleNewChat(): void {
    openNewChat().catch((error: unknown) =>
      setScreenState({ sendError: failureText(error, t('common.chat.turn.newChatFailed')) }),
    );
  }

  const insets = { paddingTop: top, paddingBottom: bottom, paddingLeft: left, paddingRight: right };
  return (
    <View style={[styles.fill, insets, { backgroundColor: colors.backgroundAlt }]}>
      <KeyboardAvoidingView style={styles.fill}>
        <View style={styles.screen}>
          <ChatHeader onNewChat={handleNewChat} />
          {/* In a low window the messages give way first, and the composer only when they have no room left. */}
          <View style={styles.fill}>
            <ChatBody chat={chat} parts={parts} isRestoringSession={isRestoringSession} />
          </View>
          <ComposerBlock chat={chat} />
        </View>
      </KeyboardAvoidingView>
      {parts.data ? <parts.data.ChatSheets chat={chat} /> : <LoadingSheet chat={chat} parts={parts} />}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, screen: { flex: 1, overflow: 'hidden' } });
