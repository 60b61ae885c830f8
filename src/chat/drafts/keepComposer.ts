/** What becomes of the composer's content when its chat, or the app, is left. Nobody waits for it. */
import { cachedConversation } from '@/chat/state/conversationCache';
import { hasOutgoingMessage, screenState } from '@/chat/state/screenState';
import { chatKey, composerText, type Composer, type Visit } from '@/chat/state/visit';
import { parkExistingDraftConversation, parkNewChatComposerDraft } from '@/composer/parkedDrafts';
import { saveParkedNewChatDraftId } from '@/composer/parkedNewChatDraftId';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import { composerHasDraftContent } from '@/core/drafts/draftContent';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { readyFileContents, uploadingFileNames } from '@/core/uploads/attachments';
import { nonBlankText } from '@/core/values/narrow';
import { logWarning } from '@/platform/log';
import { saveComposerDraft } from '@/state/composerDrafts';
import { warnOfUnsavedText } from './unsentMessages';

/** During an edit, the text that the edit has pushed aside: the message itself is stored anyway. */
export function saveComposerText({ conversationId, ownsText }: Visit): void {
  if (!ownsText) return;
  const text = nonBlankText(screenState().editTarget?.textBefore) ?? composerText();
  saveComposerDraft(chatKey(conversationId), text).catch(warnOfUnsavedText);
}

function collectComposerDraftInput({ uploads, mentions }: Composer): ComposerDraftInput {
  return {
    text: composerText().trim(),
    mentions: mentions.getMentions(),
    fileContents: readyFileContents(uploads.getAttachments()),
    pendingUploadFileNames: uploadingFileNames(uploads.getAttachments()),
  };
}

/** Only the new chat and a parked draft are parked on the server; of any other chat the device keeps the text. */
export function parkComposerDraft({ conversationId, composer, parkedDraft }: Visit): void {
  // A message that is about to go out would stay behind as a draft.
  if (parkedDraft !== 'restored' || hasOutgoingMessage(conversationId)) return;
  const input = collectComposerDraftInput(composer);
  const record = cachedConversation(conversationId);
  const warn = (message: string) => (error: unknown) => logWarning('ChatScreen', message, error);

  if (!composerHasDraftContent(input)) {
    if (conversationId === null) void saveParkedNewChatDraftId(null);
  } else if (conversationId === null) {
    parkNewChatComposerDraft(input).catch(warn('failed to park new-chat draft'));
  } else if (record && isParkedDraftConversation(record)) {
    parkExistingDraftConversation(record, input).catch(warn('failed to update parked draft'));
  }
}
