/** Fills the empty composer of a chat that has just opened, and keeps up with what other devices write in its draft. */
import { createBackoff } from '@/api/createBackoff';
import { resumeEdit, takeUpEdit, unfinishedEdit } from '@/chat/branching/editMode';
import { pickedForLeftText } from '@/chat/choices/pickedModel';
import { pickChatModel } from '@/chat/pickChatModel';
import { isOpen } from '@/chat/state/chatEntries';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { hasOutgoingMessage, withdrawNewChatMessage } from '@/chat/state/sendFlows';
import { chatKey, composerText, type Visit } from '@/chat/state/visit';
import { composerUploads, composerUploadsStore } from '@/composer/composerUploads';
import type { Conversation } from '@/core/conversations/types';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { slimFileContentForDraft } from '@/core/drafts/draftFiles';
import { newestDraft } from '@/core/drafts/newestDraft';
import { readyFileContents, uploadingFileNames } from '@/core/uploads/attachments';
import { composerMentions } from '@/mentions/useComposerMentions';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { openNewChatDraft } from '@/state/drafts/newChatDraft';
import { openDraft, updateDraft, warnOfUnsavedText, type Composer } from '@/state/drafts/openDraft';
import { parkDraft, readNewChatDraft } from '@/state/drafts/parkedDrafts';
import { useAppStore } from '@/state/useAppStore';

export function emptyComposer(): void {
  composerMentions.resetMentions();
  useAppStore.getState().setDraftMessage('');
}

keyValueStore.onCleared(() => {
  setScreenState({ editTarget: null });
  emptyComposer();
  composerUploadsStore.setState({}, true);
});

function composerOf(visit: Visit): Composer {
  const files = () => composerUploads.getAttachments(chatKey(visit.conversationId));
  return {
    read() {
      const text = screenState().editTarget?.textBefore ?? composerText();
      return {
        // A blank text counts as none, as it does on the device. Otherwise the next save would find none there, and
        // take away the empty lines that somebody begins with.
        text: text.trim() ? text : '',
        mentions: composerMentions.getMentions(),
        fileContents: readyFileContents(files()).map(slimFileContentForDraft),
        pendingUploadFileNames: uploadingFileNames(files()),
        edit: unfinishedEdit(visit),
      };
    },
    fill(content) {
      useAppStore.getState().setDraftMessage(content.text);
      composerMentions.resetMentions(content.mentions);
      composerUploads.showFiles(content.fileContents);
      takeUpEdit(visit, content.edit);
    },
  };
}

/**
 * Moves the new chat's draft to the conversation if it is parked there. A message that the new chat is about to send is
 * withdrawn and stays in the draft, or it could be sent from both chats.
 */
async function takeNewChatDraftAlong(conversationId: string, stored?: Conversation): Promise<void> {
  if (!(await openNewChatDraft(conversationId, stored))) return;
  if (hasOutgoingMessage(null)) withdrawNewChatMessage();
  const modelId = pickedForLeftText();
  if (modelId && isOpen(conversationId)) pickChatModel(modelId);
}

/** A read of the open conversation may show that its draft was changed, or sent, elsewhere. */
export async function takeInStoredDraft(stored: Conversation): Promise<void> {
  const { id } = stored;
  if (isParkedDraftConversation(stored)) void takeNewChatDraftAlong(id, stored);
  const draft = await updateDraft(id, (onDevice) => newestDraft(onDevice, stored)).catch(warnOfUnsavedText);
  if (draft?.sentAs) void parkDraft(id);
  resumeEdit({ justRead: true });
}

/** What another device has done with the new chat's draft shows once the portal can be reached. */
export async function followNewChatDraft(visit: Visit): Promise<void> {
  const pause = createBackoff(visit.ended);
  const read = () =>
    readNewChatDraft().then(
      () => true,
      () => false,
    );
  while (!visit.ended.aborted && visit.conversationId === null && !(await read())) await pause({ hasFailed: true });
}

export async function fillComposer(visit: Visit): Promise<void> {
  const { conversationId } = visit;
  if (conversationId) void takeNewChatDraftAlong(conversationId);
  const loaded = openDraft(chatKey(conversationId), composerOf(visit));
  // Another tab or device may have changed the draft since it was read here, or sent it.
  if (conversationId && isParkedDraftConversation(cachedConversation(conversationId))) {
    markConversationStale(conversationId);
  }
  await loaded;
  resumeEdit();
  if (conversationId === null) await followNewChatDraft(visit);
}
