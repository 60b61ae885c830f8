/** Messages on their way back into a composer. Each keeps its device record until that composer holds it. */
import { perSession } from '@/api/session/sessionSignal';
import { screenState } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { changeComposerText, composerText, currentVisit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import type { ChatMessage } from '@/core/messages/types';
import { composerMentions } from '@/mentions/useComposerMentions';
import { isDraftLoaded, persistCurrentComposerDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';
import { removeUnsentRecord, saveUnsentRecord, type UnsentRecord } from './unsentRecords';

const waiting = perSession(() => new Set<UnsentRecord>());

/** Splits a message into what was typed and its mentions. */
export function composerContentOf({ content, mentions }: ChatMessage) {
  return mentionStateFromDraft({ promptText: content, mentions });
}

/** Removes and returns the messages that wait for this chat's composer. */
export function takeReturnedMessages(conversationId: string | null): UnsentRecord[] {
  const records = [...waiting()].filter(({ returnTo }) => returnTo === conversationId);
  for (const record of records) waiting().delete(record);
  return records;
}

/** Does nothing while the composer is busy with its own text: loading it, editing a message or sending one. */
export function fillInReturnedMessages(): void {
  const visit = currentVisit();
  if (!visit || !isDraftLoaded() || screenState().editTarget || hasOutgoingMessage(visit.conversationId)) return;
  const sends = takeReturnedMessages(visit.conversationId).map(({ args }) => args);
  if (sends.length === 0) return;

  const contents = sends.map(({ userMessage }) => composerContentOf(userMessage));
  composerMentions.restoreMentions(contents.flatMap(({ mentions }) => mentions));
  const files = sends.flatMap(({ userMessage }) => userMessage.fileContents ?? []);
  composerUploads.restoreFromFileContents(files, { keepAdded: true });
  const modelId = sends.at(-1)?.userMessage.metadata?.modelId;
  const { pickedModelId, setPickedModelId } = useAppStore.getState();
  // The new chat would send it to the default model, whichever it was meant for.
  if (visit.conversationId === null && modelId && !pickedModelId) setPickedModelId(modelId);
  changeComposerText(joinDraftTexts(...contents.map(({ text }) => text), composerText()));
  persistCurrentComposerDraft().then(() => sends.forEach(removeUnsentRecord), warnOfUnsavedText);
}

export function returnToComposer(messages: OutboxMessage[], returnTo: string | null): void {
  for (const message of messages) {
    const record = { ...message, returnTo };
    waiting().add(record);
    saveUnsentRecord(record);
  }
  fillInReturnedMessages();
}
