/*
 * The edit of a sent message, which is written in the composer.
 *
 * While its chat is open, it is the screen's `editTarget`, which also keeps what the composer held before. When the
 * chat is left, the edit goes into the chat's draft. From there it comes back as the visit's `leftEdit`, and waits
 * until its message is found, which may be on another branch by now.
 */
import { fetchRawDialog } from '@/api/storage/conversations';
import { isOtherTabs } from '@/chat/outbox/unsentRecords';
import { shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { screenState, setScreenState, viewRequests, type EditTarget } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { changeComposerText, composerText, currentVisit, type Visit } from '@/chat/state/visit';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import { findNodeInDialog } from '@/core/dialog/dialogTree';
import { rawNodeToMessage } from '@/core/dialog/flattenDialog';
import { withEditAsText } from '@/core/drafts/draftChanges';
import type { UnfinishedEdit } from '@/core/drafts/types';
import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { updateDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';

export function handleEditUserMessage(message: ChatMessage): void {
  // The composer still holds what is being sent, and would get it back after the edit.
  if (hasOutgoingMessage(useAppStore.getState().activeConversationId)) return;
  const { editTarget } = screenState();
  const typed = composerText();
  // This message is being edited already. Its rewrite stays, unless the composer was emptied.
  if (message.nodeId && editTarget?.message.nodeId === message.nodeId && typed.trim()) {
    return viewRequests.emit('focusComposer');
  }
  const visit = currentVisit();
  const { leftEdit } = visit ?? {};
  if (visit) visit.leftEdit = undefined;
  const goesOn = leftEdit?.nodeId === message.nodeId;
  // Whatever else was typed waits for the end of this edit: an ordinary text, the rewrite of another message, and one
  // that was left in an earlier visit.
  const textBefore = joinDraftTexts(
    editTarget?.textBefore ?? '',
    editTarget && typed === messageText(editTarget.message) ? '' : typed,
    leftEdit && !goesOn ? leftEdit.text : '',
  );
  setScreenState({ editTarget: { message, textBefore } });
  changeComposerText(leftEdit && goesOn ? leftEdit.text : messageText(message));
  viewRequests.emit('focusComposer');
}

export function handleCancelEdit(): void {
  changeComposerText(screenState().editTarget?.textBefore ?? '');
  setScreenState({ editTarget: null });
}

/** The edit went out. Returns the text that has waited for its end. */
export function endSentEdit({ editTarget, text }: { editTarget: EditTarget | null; text: string }): string {
  // If the user has left the chat since the tap and come back, `leftEdit` holds the edit that went out.
  const visit = currentVisit();
  if (visit?.leftEdit?.text.trim() === text) visit.leftEdit = undefined;
  if (!editTarget || screenState().editTarget !== editTarget) return '';
  setScreenState({ editTarget: null });
  return editTarget.textBefore;
}

/** What the chat's draft holds of an edit. */
export function unfinishedEdit({ leftEdit }: Visit): UnfinishedEdit | undefined {
  const { editTarget } = screenState();
  if (!editTarget) return leftEdit;
  return { nodeId: editTarget.message.nodeId ?? '', text: composerText(), tab: browserTabs.ownName() };
}

/** The chat's draft has been filled in, with this edit or none. */
export function takeUpEdit(visit: Visit, edit: UnfinishedEdit | undefined): void {
  const isNew = edit?.nodeId !== visit.leftEdit?.nodeId;
  const { editTarget } = screenState();
  visit.leftEdit = edit;
  visit.filledText = composerText();
  setScreenState({ editTarget: null });
  resumeEdit({ isNew, onOtherBranch: editTarget ? [editTarget.message] : [] });
}

/** An edit that was left goes on as soon as its message is found, which may take a read of the chat. */
export function resumeEdit({ justRead = false, isNew = false, onOtherBranch = [] as ChatMessage[] } = {}): void {
  const visit = currentVisit();
  if (!visit?.leftEdit || screenState().editTarget || hasOutgoingMessage(visit.conversationId)) return;
  const { leftEdit, conversationId } = visit;
  const messages = [...shownMessagesOf(conversationId), ...onOtherBranch];
  const message = messages.find(({ nodeId }) => nodeId === leftEdit.nodeId);
  if (message) {
    visit.leftEdit = undefined;
    setScreenState({ editTarget: { message, textBefore: composerText() } });
    changeComposerText(leftEdit.text);
  } else if (conversationId && justRead) {
    findElsewhere(conversationId, leftEdit).catch(warnOfUnsavedText);
  } else if (conversationId && isNew && cachedConversation(conversationId)) {
    markConversationStale(conversationId);
  }
}

/** The user has switched to another branch. An edit that goes on in another tab stays there. */
export async function resumeOwnEdit(): Promise<void> {
  const { leftEdit } = currentVisit() ?? {};
  if (leftEdit && !(await isOtherTabs(leftEdit))) resumeEdit();
}

/**
 * The message may be on another branch. The composer shows its rewrite all the same, which would otherwise look lost.
 * If another device has deleted the message, the rewrite becomes an ordinary text.
 */
async function findElsewhere(conversationId: string, leftEdit: UnfinishedEdit): Promise<void> {
  // Another tab may rewrite a message that the server has refused, so that it isn't stored.
  if (await isOtherTabs(leftEdit)) return;
  const { dialog } = await fetchRawDialog(conversationId);
  const node = findNodeInDialog(dialog, leftEdit.nodeId);
  if (node) {
    // What somebody types meanwhile stays where it is.
    if (composerText() === currentVisit()?.filledText) resumeEdit({ onOtherBranch: [rawNodeToMessage(node)] });
    return;
  }
  await updateDraft(conversationId, (draft) =>
    draft.edit?.nodeId === leftEdit.nodeId ? withEditAsText(draft) : draft,
  );
}
