import { dropEntry, unsentMessagesOf } from '@/chat/state/chatEntries';
import { changeComposerText, composerText, currentVisit } from '@/chat/state/visit';
import type { DeletedChat } from '@/state/forgetDeletedChat';
import { emptyComposer } from './fillComposer';
import { holdsParkedContent } from './keepComposer';
import { takeReturnedMessages } from './returnedMessages';
import { removeUnsentRecord } from './unsentRecords';

/** The user deleted a chat here, and with it what that chat hadn't sent. */
export function dropDeletedChat({ id, wasNewChatDraft }: DeletedChat): void {
  for (const { args } of [...unsentMessagesOf(id), ...takeReturnedMessages(id)]) removeUnsentRecord(args);
  dropEntry(id);

  const visit = currentVisit();
  if (!wasNewChatDraft || visit?.conversationId !== null) return;
  // The new chat keeps its content only if the user has changed it since the draft was parked.
  if (holdsParkedContent(visit)) emptyComposer();
  changeComposerText(composerText());
  visit.parkedContent = undefined;
}
