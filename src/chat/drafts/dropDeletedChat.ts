import { dropEntry, unsentMessagesOf } from '@/chat/state/chatEntries';
import { takeReturnedMessages } from './returnedMessages';
import { removeUnsentRecord } from './unsentRecords';

/** The user deleted a chat here, and with it what that chat hadn't sent. */
export function dropDeletedChat(id: string): void {
  for (const { args } of [...unsentMessagesOf(id), ...takeReturnedMessages(id)]) removeUnsentRecord(args);
  dropEntry(id);
}
