/** Saves the composer's content when its chat, or the app, is left. The callers don't wait: a failure only logs. */
import { cachedConversation } from '@/chat/state/conversationCache';
import { hasOutgoingMessage } from '@/chat/state/screenState';
import { chatKey, composerText, type Visit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { composerHasDraftContent, draftFingerprint } from '@/core/drafts/draftContent';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { readyFileContents, uploadingFileNames } from '@/core/uploads/attachments';
import { composerMentions } from '@/mentions/useComposerMentions';
import { logWarning } from '@/platform/log';
import { failedParks } from '@/state/drafts/draftWrites';
import { parkExistingDraftConversation, parkNewChatComposerDraft } from '@/state/drafts/parkedDrafts';
import { saveParkedNewChatDraftId } from '@/state/drafts/parkedNewChatDraftId';
import { saveComposerText } from '@/state/drafts/persistCurrentComposerDraft';

function collectComposerDraftInput(): ComposerDraftInput {
  return {
    text: composerText().trim(),
    mentions: composerMentions.getMentions(),
    fileContents: readyFileContents(composerUploads.getAttachments()),
    pendingUploadFileNames: uploadingFileNames(composerUploads.getAttachments()),
  };
}

export function holdsParkedContent(visit: Visit): boolean {
  return visit.parkedContent === draftFingerprint(collectComposerDraftInput());
}

/** Only the new chat and a parked draft are parked on the server; of any other chat the device keeps the text. */
function parkComposerDraft(visit: Visit): void {
  const { conversationId } = visit;
  // A message that is about to go out would stay behind as a draft.
  if (visit.parkedDraft !== 'restored' || hasOutgoingMessage(conversationId)) return;
  if (holdsParkedContent(visit) && !failedParks.has(chatKey(conversationId))) return;

  const input = collectComposerDraftInput();
  const record = cachedConversation(conversationId);
  const warn = (message: string) => (error: unknown) => logWarning('ChatScreen', message, error);
  visit.parkedContent = draftFingerprint(input);

  if (!composerHasDraftContent(input)) {
    if (conversationId === null) void saveParkedNewChatDraftId(null);
  } else if (conversationId === null) {
    parkNewChatComposerDraft(input).catch(warn('failed to park new-chat draft'));
  } else if (record && isParkedDraftConversation(record)) {
    parkExistingDraftConversation(record, input).catch(warn('failed to update parked draft'));
  }
}

export function keepComposer(visit: Visit): void {
  saveComposerText();
  parkComposerDraft(visit);
}
