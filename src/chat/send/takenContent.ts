/** Between the tap and the message going out lie the privacy check and a round trip, and the user types on. */
import { giveBackRefusedMessage, warnOfUnsavedText } from '@/chat/drafts/unsentMessages';
import { sessionSignal } from '@/api/session/sessionSignal';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { changeComposerText, chatKey, composerText, currentVisit, type Visit } from '@/chat/state/visit';
import { joinDraftTexts, withoutSentText } from '@/core/chat-turn/composerTexts';
import { changeComposerDraft, clearComposerDraft } from '@/state/composerDrafts';
import { newChatChoices } from './newConversation';

export type TakenContent = ReturnType<typeof takeComposerContent>;

/** What the composer holds at the tap. It stays there until the message is out. */
export function takeComposerContent({ conversationId, composer: { uploads, mentions } }: Visit) {
  const { editTarget } = screenState();
  const { files, fileContents } = uploads.buildSendPayload();
  return {
    conversationId,
    sessionEnded: sessionSignal(),
    editTarget,
    choices: newChatChoices(),
    text: composerText().trim(),
    // An edited message carries no mentions.
    mentions: editTarget ? [] : mentions.getMentions(),
    attachmentIds: uploads.getAttachments().map(({ id }) => id),
    files,
    fileContents: fileContents.length > 0 ? fileContents : undefined,
  };
}

function takeOutOfOpenComposer(taken: TakenContent, { composer: { uploads, mentions } }: Visit): void {
  const endsEdit = taken.editTarget !== null && screenState().editTarget === taken.editTarget;
  const rest = withoutSentText(composerText(), taken.text);
  changeComposerText(endsEdit ? joinDraftTexts(taken.editTarget?.textBefore ?? '', rest) : rest);
  if (endsEdit) setScreenState({ editTarget: null });
  taken.attachmentIds.forEach(uploads.remove);
  mentions.resetMentions(mentions.getMentions().filter(({ id }) => !taken.mentions.some((sent) => sent.id === id)));
}

/** The message is out, in `conversationId`. Whatever was added since the tap stays. */
export function takeOutOfComposer(taken: TakenContent, conversationId: string): void {
  const key = chatKey(taken.conversationId);
  const visit = currentVisit();
  setScreenState({ outgoing: null });
  if (visit?.conversationId === conversationId) {
    takeOutOfOpenComposer(taken, visit);
    void clearComposerDraft(key);
  } else {
    changeComposerDraft(key, (text) => withoutSentText(text, taken.text)).catch(warnOfUnsavedText);
  }
  giveBackRefusedMessage(conversationId, { text: taken.text, edited: taken.editTarget?.message });
}
