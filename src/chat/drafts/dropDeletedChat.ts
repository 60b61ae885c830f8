import { forgetChosenPlugins } from '@/api/storage/chosenPlugins';
import { forgetPickedModel } from '@/chat/choices/pickedModel';
import { removeUnsentRecord } from '@/chat/outbox/unsentRecords';
import { dropEntry, unsentMessagesOf } from '@/chat/state/chatEntries';

/** The user deleted a chat here, and with it what that chat hadn't sent. */
export function dropDeletedChat(id: string): void {
  for (const { args } of unsentMessagesOf(id)) removeUnsentRecord(args);
  forgetPickedModel(id);
  forgetChosenPlugins(id);
  dropEntry(id);
}
