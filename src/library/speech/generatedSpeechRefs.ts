/** References to speech that the server has generated and stored for a message: one for each voice setting. */
import { collectMessagesDeep, responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, finiteNumber, trimmedText } from '@/core/values/narrow';

type VoiceSetting = { voice?: unknown; model?: unknown; speed?: unknown; style?: unknown };

export type GeneratedSpeechRef = { speechId: string; voice?: string; model?: string; speed?: number; style?: string };

const normalizeSpeed = (speed: unknown) => Math.round(Math.min(Math.max(finiteNumber(speed) ?? 1, 0.5), 2) * 10) / 10;
const normalizeStyle = (style: unknown) => trimmedText(style) ?? 'neutral';

function isSameVoiceSetting(a: VoiceSetting, b: VoiceSetting): boolean {
  return (
    a.voice === b.voice &&
    a.model === b.model &&
    normalizeSpeed(a.speed) === normalizeSpeed(b.speed) &&
    normalizeStyle(a.style) === normalizeStyle(b.style)
  );
}

export function findMatchingGeneratedSpeechRef<Ref extends GeneratedSpeechRef>(
  refs: readonly Ref[] | undefined,
  query: VoiceSetting,
): Ref | undefined {
  return refs?.find((ref) => isSameVoiceSetting(ref, query));
}

/** The new reference comes last, and replaces any with its id or its voice setting. */
export function upsertGeneratedSpeechRef<Stored>(
  refs: readonly Stored[] | undefined,
  ref: GeneratedSpeechRef,
): (Stored | GeneratedSpeechRef)[] {
  const setting = { ...ref, voice: ref.voice ?? '', model: ref.model ?? '' };
  const kept = refs?.filter((stored) => {
    const old = asRecord(stored) ?? {};
    return old.speechId !== ref.speechId && !isSameVoiceSetting(old, setting);
  });
  return [...(kept ?? []), ref];
}

export const buildPersistedSpeechStreamUrl = (speechId: string) => `/api/speech/${speechId}/stream`;

/** The messages that have the node id and those above them, without a recursion as deep as the chat is long. */
function messagesToCopy(messages: readonly ChatMessage[], nodeId: string): Set<ChatMessage> {
  const all = collectMessagesDeep(messages);
  const parents = new Map<ChatMessage, ChatMessage[]>();
  for (const parent of all) {
    for (const child of responsesOf(parent)) parents.set(child, [...(parents.get(child) ?? []), parent]);
  }
  const found = new Set(all.filter((message) => message.nodeId === nodeId));
  // A set's loop also visits what is added during it.
  for (const message of found) parents.get(message)?.forEach((parent) => found.add(parent));
  return found;
}

export function applyGeneratedSpeechRefToMessages(
  messages: readonly ChatMessage[],
  nodeId: string,
  ref: GeneratedSpeechRef,
): { messages: ChatMessage[]; updated: boolean } {
  const copies = new Map(Array.from(messagesToCopy(messages, nodeId), (message) => [message, { ...message }]));
  const current = (message: ChatMessage) => copies.get(message) ?? message;
  for (const copy of copies.values()) {
    if (copy.nodeId === nodeId) copy.generatedSpeech = upsertGeneratedSpeechRef(asList(copy.generatedSpeech), ref);
    else copy.responses = responsesOf(copy).map(current);
  }
  return { messages: messages.map(current), updated: copies.size > 0 };
}
