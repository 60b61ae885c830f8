import { changeComposerText, chatKey, composerText, currentVisit } from '@/chat/state/visit';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import { withChange } from '@/core/drafts/draftChanges';
import { EMPTY_DRAFT, type DeviceDraft } from '@/core/drafts/newestDraft';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import type { ChatMessage } from '@/core/messages/types';
import { isDraftWritten } from '@/state/drafts/composerDrafts';
import { updateDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';
import { removeUnsentRecord } from './unsentRecords';

/** Splits a message into what was typed and its mentions. */
export function composerContentOf({ content, mentions }: ChatMessage) {
  return mentionStateFromDraft({ promptText: content, mentions });
}

/** The message stands in front of what was written since. */
function withReturned(draft: DeviceDraft, message: ChatMessage): DeviceDraft {
  const returned = { ...composerContentOf(message), fileContents: message.fileContents ?? [] };
  const { text, mentions, fileContents } = withChange(returned, { from: EMPTY_DRAFT, to: draft });
  return { ...draft, text, mentions, fileContents };
}

/** Puts messages back into a chat's composer. Each keeps its device record until the chat's draft holds it. */
export async function returnToComposer(messages: OutboxMessage[], conversationId: string | null): Promise<void> {
  const key = chatKey(conversationId);
  const sends = messages.map(({ args }) => args);
  const isOpen = currentVisit()?.conversationId === conversationId;
  const { pickedModelId, setPickedModelId } = useAppStore.getState();
  const modelId = sends.at(-1)?.userMessage.metadata?.modelId;
  // The new chat would send it to the default model, whichever it was meant for.
  if (isOpen && conversationId === null && modelId && !pickedModelId) setPickedModelId(modelId);

  const withMessages = (draft: DeviceDraft) =>
    sends.reduceRight((rest, { userMessage }) => withReturned(rest, userMessage), draft);
  try {
    await updateDraft(key, withMessages);
    if (isDraftWritten(key)) sends.forEach(removeUnsentRecord);
  } catch (error) {
    warnOfUnsavedText(error);
    // A device whose storage is blocked has no drafts, but its open composer can still hold the text.
    if (isOpen) changeComposerText(withMessages({ ...EMPTY_DRAFT, text: composerText() }).text);
  }
}
