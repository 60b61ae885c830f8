/*
 * The device that asked a question makes the media calls of its answer, once across its tabs, when it reads that answer.
 * Elsewhere the chat shows what storage brings. A record of the question is on the device from the moment the server has
 * it until the edited answer is stored, and notes each call before its run is started. So after a restart the calls that
 * were never started are made with the chat's next read, and none is started twice. A device that can store nothing
 * makes the calls all the same.
 */
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { findStoredEnd, findStoredQuestion } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { asRecord, asText, textsIn } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';
import { countMediaWork } from './countMediaWork';
import { maybeExecuteInlineMediaTools, mayHoldMediaCalls, type StartedCalls } from './maybeExecuteInlineMediaTools';

type AskedQuestion = {
  conversationId: string;
  nodeId: string;
  /** The answers that were stored before, if it is asked again. */
  earlierAnswerIds: string[];
  calls: StartedCalls;
};

type PendingQuestion = { question: AskedQuestion; isRecorded: Promise<boolean> };

/** The questions of this device whose answers it has yet to read. */
const pendingQuestions = perSession(() => new Map<string, PendingQuestion>());

const PREFIX = deviceKeyPrefixes.askedQuestion;

const questionOf = ({ question: { nodeId } }: PendingQuestion): ChatMessage => ({ role: 'user', content: '', nodeId });
const keyOf = ({ nodeId }: AskedQuestion) => `${PREFIX}${nodeId}` as const;

function logFailure(error: unknown): false {
  logWarning('askedQuestions', 'failed to access the record of a question', error);
  return false;
}

function readRecord(text: string | null): AskedQuestion | undefined {
  const record = asRecord(parseJson(text ?? ''));
  const [conversationId, nodeId] = [asText(record?.conversationId), asText(record?.nodeId)];
  if (!conversationId || !nodeId) return undefined;
  const calls = (asRecord(record?.calls) ?? {}) as StartedCalls;
  return { conversationId, nodeId, earlierAnswerIds: textsIn(record?.earlierAnswerIds), calls };
}

function save(question: AskedQuestion): Promise<boolean> {
  return keyValueStore.set(keyOf(question), JSON.stringify(question)).then(() => true, logFailure);
}

/** The server has taken a question from this device, so this device makes the media calls of its answer. */
export function noteAsked(conversationId: string, { nodeId }: ChatMessage, earlierAnswerIds: string[] = []): void {
  if (!nodeId) return;
  const question = { conversationId, nodeId, earlierAnswerIds, calls: {} };
  pendingQuestions().set(nodeId, { question, isRecorded: save(question) });
}

export function isAskedHere({ nodeId = '' }: ChatMessage): boolean {
  return pendingQuestions().has(nodeId);
}

/** Returns the id of a question that the server has taken from this device, if a late read still lacks it. */
export function findUnreadQuestion(conversationId: string, stored: readonly ChatMessage[]): string | undefined {
  const own = [...pendingQuestions().values()].filter(({ question }) => question.conversationId === conversationId);
  return own.find((pending) => !findStoredQuestion(stored, questionOf(pending)))?.question.nodeId;
}

async function makeCalls({ question, isRecorded }: PendingQuestion, messages: readonly ChatMessage[]): Promise<void> {
  const text = await keyValueStore.get(keyOf(question)).catch(logFailure);
  // Another tab was quicker: it has made the calls, stored their results and removed the record.
  if (text === null && (await isRecorded)) return markConversationStale(question.conversationId);
  const calls = { ...((text && readRecord(text)) || question).calls };

  async function noteCall(key: string, call: StartedCalls[string]): Promise<void> {
    calls[key] = call;
    await save({ ...question, calls });
  }
  const isStored = await maybeExecuteInlineMediaTools(question.conversationId, { messages, calls, noteCall });
  if (isStored) await keyValueStore.remove(keyOf(question)).catch(logFailure);
}

/** Storage was read. Makes the media calls of each answer in it that this device has asked for. */
export function makeOwnMediaCalls(conversationId: string, stored: readonly ChatMessage[]): void {
  const sessionEnded = sessionSignal();
  for (const [nodeId, pending] of pendingQuestions()) {
    if (pending.question.conversationId !== conversationId) continue;
    const answer = findStoredEnd(stored, questionOf(pending), pending.question.earlierAnswerIds);
    if (!answer) continue;
    pendingQuestions().delete(nodeId);
    const position = stored.indexOf(answer);
    const messages = position < 0 ? [answer] : stored.slice(0, position + 1);
    const hasWork = mayHoldMediaCalls(answer);
    // Counted before the lock is free, or the answer would say for a moment that nobody makes its calls.
    if (hasWork) countMediaWork(conversationId, 1);
    // The caller doesn't wait: the save waits for the end of the very check that calls this.
    void browserTabs
      .exclusively(`mediaCalls.${nodeId}`, async () => {
        if (!sessionEnded.aborted) await makeCalls(pending, messages);
      })
      .finally(() => {
        if (hasWork && !sessionEnded.aborted) countMediaWork(conversationId, -1);
      });
  }
}

/** Takes up the questions that an earlier run of the app has left open. */
export async function restoreAskedQuestions(): Promise<void> {
  const sessionEnded = sessionSignal();
  const texts = await keyValueStore.valuesStartingWith(PREFIX).catch(logFailure);
  if (!texts || sessionEnded.aborted) return;
  for (const question of texts.flatMap((text) => readRecord(text) ?? [])) {
    const { conversationId, nodeId } = question;
    if (!pendingQuestions().has(nodeId))
      pendingQuestions().set(nodeId, { question, isRecorded: Promise.resolve(true) });
    makeOwnMediaCalls(conversationId, cachedConversation(conversationId)?.messages ?? []);
  }
}
