/** Messages on their way back into a composer. Each keeps its device record until that composer holds it. */
import { perSession } from '@/api/session/sessionSignal';
import { screenState } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { changeComposerText, composerText, currentVisit, type Visit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import type { ChatMessage } from '@/core/messages/types';
import { composerMentions } from '@/mentions/useComposerMentions';
import { isDraftLoaded, persistCurrentComposerDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { isWithOtherTab, removeUnsentRecord, saveUnsentRecord, type UnsentRecord } from './unsentRecords';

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

/** Returns nothing while the composer is busy with its own text: loading it, editing a message or sending one. */
function freeVisit(): Visit | undefined {
  const visit = currentVisit();
  return visit && isDraftLoaded() && !screenState().editTarget && !hasOutgoingMessage(visit.conversationId)
    ? visit
    : undefined;
}

/** Drops the messages that another tab has brought back to its composer first. */
async function dropSettled(conversationId: string | null): Promise<void> {
  const records = waiting();
  for (const record of Array.from(records)) {
    if (record.returnTo === conversationId && (await isWithOtherTab(record.args))) records.delete(record);
  }
}

export async function fillInReturnedMessages(): Promise<void> {
  const free = freeVisit();
  if (!free || waiting().size === 0) return;
  await dropSettled(free.conversationId);
  const visit = freeVisit();
  const sends = visit === free ? takeReturnedMessages(visit.conversationId).map(({ args }) => args) : [];
  if (sends.length === 0) return;

  const contents = sends.map(({ userMessage }) => composerContentOf(userMessage));
  composerMentions.restoreMentions(contents.flatMap(({ mentions }) => mentions));
  const files = sends.flatMap(({ userMessage }) => userMessage.fileContents ?? []);
  composerUploads.restoreFromFileContents(files, { keepAdded: true });
  changeComposerText(joinDraftTexts(...contents.map(({ text }) => text), composerText()));
  persistCurrentComposerDraft().then(() => sends.forEach(removeUnsentRecord), warnOfUnsavedText);
}

export function returnToComposer(messages: OutboxMessage[], returnTo: string | null): void {
  for (const message of messages) {
    const record = { ...message, returnTo };
    waiting().add(record);
    saveUnsentRecord(record);
  }
  void fillInReturnedMessages();
}
