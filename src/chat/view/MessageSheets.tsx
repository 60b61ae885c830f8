import { ConversationStatsModal } from '@/chat-list/ConversationStatsModal';
import { ChatSpeech } from '@/chat/speech/ChatSpeech';
import { closeSheet, openSheet, useScreenState } from '@/chat/state/screenState';
import { findShownAnswer } from '@/core/chat-turn/storedAnswers';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { FlagMessageSheet } from '@/messages/FlagMessageSheet';
import { MessageInfoSheet } from '@/messages/MessageInfoSheet';
import { WebgetToolSheets } from '@/messages/WebgetToolSheets';
import { WebsearchToolSheets } from '@/messages/WebsearchToolSheets';

type Props = { messages: readonly ChatMessage[]; conversation: Conversation | null | undefined };

/** The sheets that a row of the message list opens. */
export function MessageSheets({ messages, conversation }: Props) {
  const sheet = useScreenState((state) => state.sheet);
  const subject = useScreenState((state) => state.sheetSubject);
  const slot = (name: NonNullable<typeof sheet>) => ({ visible: sheet === name, onClose: () => closeSheet(name) });
  const { message: tapped, messageIndex = 0 } = subject;
  // An answer that was tapped before it was stored gets its id and its details while the sheet is open.
  const message = tapped ? (findShownAnswer(messages, tapped) ?? tapped) : null;
  const chosen = { message, messageIndex, conversation };

  return (
    <>
      <MessageInfoSheet {...slot('info')} {...chosen} onOpenConversationStats={() => openSheet('stats')} />
      <ConversationStatsModal {...slot('stats')} conversation={conversation} />
      <FlagMessageSheet {...slot('flag')} {...chosen} />
      <WebgetToolSheets {...slot('webget')} yamlContent={subject.yamlContent ?? ''} />
      <WebsearchToolSheets {...slot('websearch')} yamlContents={subject.yamlContents ?? []} />
      <ChatSpeech />
    </>
  );
}
