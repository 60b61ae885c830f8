/** The privacy check and a round trip come between the tap and the message going out, and the user may type on. */
import { Platform } from 'react-native';
import { sessionSignal } from '@/api/session/sessionSignal';
import { endSentEdit } from '@/chat/branching/editMode';
import { setUnsentAside } from '@/chat/outbox/outbox';
import { screenState } from '@/chat/state/screenState';
import { updateSendFlow } from '@/chat/state/sendFlows';
import { changeComposerText, chatKey, composerText, currentVisit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import { joinDraftTexts, withoutSentText } from '@/core/chat-turn/composerTexts';
import { fileContentName } from '@/core/uploads/fileContent';
import { composerMentions } from '@/mentions/useComposerMentions';
import { takeOutOfDraft } from '@/state/drafts/newChatDraft';
import { saveComposerText } from '@/state/drafts/openDraft';
import { afterComposition } from '@/ui/keyboard/afterComposition';

export type TakenContent = ReturnType<typeof takeComposerContent>;

/** Returns what the composer holds at the tap. The content stays there until the message is out. */
export function takeComposerContent(conversationId: string | null) {
  const { editTarget } = screenState();
  return {
    conversationId,
    visit: currentVisit(),
    sessionEnded: sessionSignal(),
    editTarget,
    text: composerText().trim(),
    // An edited message carries no mentions.
    mentions: editTarget ? [] : composerMentions.getMentions(),
    ...composerUploads.buildSendPayload(),
  };
}

/** How late a phone may tell of a key. A browser tells at once. */
const KEY_LAG_MS = Platform.OS === 'web' ? 0 : 500;
let justSent = { text: '', draft: '', until: 0 };

const withoutJustSent = (text: string) => joinDraftTexts(justSent.draft, withoutSentText(text, justSent.text));

/**
 * Removes the message that has just gone out from what a phone's field reports. While a key is on its way, the field
 * doesn't take the empty text that the app sets: it reports the message again, with the new letter behind it.
 */
export function withoutLateMessage(typed: string): string {
  const { text, until } = justSent;
  const shown = composerText();
  const isKey = typed.length <= shown.length + 1 && typed.startsWith(shown.slice(0, -1));
  if (isKey || performance.now() >= until || !typed.startsWith(text)) return typed;
  // Whoever types on without a pause keeps the field from taking the app's text.
  justSent.until = performance.now() + KEY_LAG_MS;
  return withoutJustSent(typed);
}

function takeTextOut(taken: TakenContent): void {
  justSent = { text: taken.text, draft: endSentEdit(taken), until: performance.now() + KEY_LAG_MS };
  changeComposerText(withoutJustSent(composerText()));
  saveComposerText();
}

function takeOutOfOpenComposer(taken: TakenContent): void {
  afterComposition(() => takeTextOut(taken));
  // By name, since the files get other ids when the chat is opened again.
  const sentFiles = taken.fileContents.map(fileContentName);
  for (const { id, fileContent } of composerUploads.getAttachments()) {
    if (fileContent && sentFiles.includes(fileContentName(fileContent))) composerUploads.remove(id);
  }
  composerMentions.resetMentions(
    composerMentions.getMentions().filter(({ id }) => !taken.mentions.some((sent) => sent.id === id)),
  );
}

/** Removes the message that went out in `conversationId` from the composer. Whatever was added since the tap stays. */
export function takeOutOfComposer(taken: TakenContent, conversationId: string): void {
  const isOpen = currentVisit()?.conversationId === conversationId;
  if (isOpen) takeOutOfOpenComposer(taken);
  if (!isOpen || taken.conversationId === null) void takeOutOfDraft(chatKey(taken.conversationId), taken);
  setUnsentAside(conversationId, { ...taken, edited: taken.editTarget?.message });
  // This comes last, since an edit that was left goes on in the composer then.
  updateSendFlow(conversationId, { isInComposer: false });
}
