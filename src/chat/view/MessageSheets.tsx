import { ConversationStatsModal } from '@/chat-list/ConversationStatsModal';
import { ChatSpeech } from '@/chat/speech/ChatSpeech';
import { closeSheet, openSheet, useScreenState } from '@/chat/state/screenState';
import type { Conversation } from '@/core/conversations/types';
import { FlagMessageSheet } from '@/messages/FlagMessageSheet';
import { MessageInfoSheet } from '@/messages/MessageInfoSheet';
import { WebgetToolSheets } from '@/messages/WebgetToolSheets';
import { WebsearchToolSheets } from '@/messages/WebsearchToolSheets';

/** The sheets that a row of the message list opens. */
export function MessageSheets({ conversation }: { conversation: Conversation | null | undefined }) {
  const sheet = useScreenState((state) => state.sheet);
  const subject = useScreenState((state) => state.sheetSubject);
  const slot = (name: NonNullable<typeof sheet>) => ({ visible: sheet === name, onClose: () => closeSheet(name) });
  const chosen = { message: subject.message ?? null, messageIndex: subject.messageIndex ?? 0, conversation };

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
