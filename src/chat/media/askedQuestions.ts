/*
 * The device that asked a question makes the media calls of its answer, once across its tabs. Elsewhere the chat shows
 * what storage brings. A record of the question is on the device from the send until the edited answer is stored, and
 * notes each call before its run is started. So the next start of the app makes the calls that were never started, and
 * starts none twice. A device that can store nothing makes the calls all the same.
 */
import { isNotFound } from '@/api/client/ApiError';
import { queryClient } from '@/api/queryClient';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { conversationQuery } from '@/api/sharedQueries';
import { createBackoff } from '@/api/createBackoff';
import { findStoredEnd, findStoredQuestion } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { asRecord, asText, textsIn } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';
import { tabs } from '@/platform/tabs/tabs';
import { maybeExecuteInlineMediaTools, type StartedCalls } from './maybeExecuteInlineMediaTools';

type AskedQuestion = {
  conversationId: string;
  nodeId: string;
  /** The versions of its answer that were stored before. */
  earlierAnswerIds: string[];
  calls: StartedCalls;
};

type Duty = { question: AskedQuestion; isRecorded: Promise<boolean> };

const duties = perSession(() => new Map<string, Duty>());
const session = perSession(() => ({ isRestored: false }));

const PREFIX = deviceKeyPrefixes.askedQuestion;
/** The growing pauses between them add up to two minutes. */
const MAX_READS = 8;

const questionOf = ({ question: { nodeId } }: Duty): ChatMessage => ({ role: 'user', content: '', nodeId });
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

/** This device sends a question, and will see to its answer. */
export function noteAsked(conversationId: string, { nodeId }: ChatMessage, earlierAnswerIds: string[]): void {
  if (!nodeId) return;
  const question = { conversationId, nodeId, earlierAnswerIds, calls: {} };
  duties().set(nodeId, { question, isRecorded: save(question) });
}

export function isAskedHere(question: ChatMessage | undefined): boolean {
  return duties().has(question?.nodeId ?? '');
}

async function makeCalls({ question, isRecorded }: Duty, messages: readonly ChatMessage[]): Promise<void> {
  const text = await keyValueStore.get(keyOf(question)).catch(logFailure);
  // Another tab was quicker: it has made the calls and removed the record.
  if (text === null && (await isRecorded)) return;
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
  for (const [nodeId, duty] of duties()) {
    if (duty.question.conversationId !== conversationId) continue;
    const answer = findStoredEnd(stored, questionOf(duty), duty.question.earlierAnswerIds);
    if (!answer) continue;
    duties().delete(nodeId);
    const position = stored.indexOf(answer);
    const messages = position < 0 ? [answer] : stored.slice(0, position + 1);
    // The caller doesn't wait: the save waits for the end of the very check that calls this.
    void tabs.exclusively(`mediaCalls.${nodeId}`, async () => {
      if (!sessionEnded.aborted) await makeCalls(duty, messages);
    });
  }
}

/** Reads the chat until it holds the answer, which `makeOwnMediaCalls` then sees to, or turns out not to be asked. */
async function awaitAnswer(duty: Duty, sessionEnded: AbortSignal): Promise<void> {
  const { conversationId, nodeId } = duty.question;
  const pause = createBackoff(sessionEnded);
  for (let reads = 0; reads < MAX_READS; reads++) {
    const stored = await queryClient
      .fetchQuery({ ...conversationQuery(conversationId), staleTime: 0, retry: false })
      .catch((error: unknown) => (isNotFound(error) ? { messages: [] } : undefined));
    if (sessionEnded.aborted || duties().get(nodeId) !== duty) return;
    if (stored && !findStoredQuestion(stored.messages, questionOf(duty))) {
      duties().delete(nodeId);
      return void keyValueStore.remove(keyOf(duty.question)).catch(logFailure);
    }
    await pause({ hasFailed: !stored });
  }
}

/** Sees to the questions whose answers an earlier run of the app hasn't seen. Runs once a session. */
export async function restoreAskedQuestions(): Promise<void> {
  if (session().isRestored) return;
  session().isRestored = true;
  const sessionEnded = sessionSignal();
  const texts = await keyValueStore.valuesStartingWith(PREFIX).catch(logFailure);
  if (!texts || sessionEnded.aborted) return;
  for (const question of texts.flatMap((text) => readRecord(text) ?? [])) {
    if (duties().has(question.nodeId)) continue;
    const duty = { question, isRecorded: Promise.resolve(true) };
    duties().set(question.nodeId, duty);
    void awaitAnswer(duty, sessionEnded);
  }
}
