import type { MessageModel } from '@/core/messages/types';

/** Older stored messages name their model by a text, and their time by one of three fields. */
export type FingerprintedMessage = {
  role?: string;
  content?: string;
  model?: string | Partial<MessageModel>;
  modelId?: string;
  timestamp?: string;
  createdAt?: string;
  creation_timestamp?: string;
};

export function createConflictMessageFingerprint(message: FingerprintedMessage): string {
  const model = typeof message.model === 'string' ? message.model : message.model?.id || message.model?.name;
  const time = message.timestamp || message.createdAt || message.creation_timestamp;
  return [message.role, model || message.modelId, time, message.content].map((part) => part ?? '').join('::');
}

/** After a save conflict: all current messages, then the incoming ones that aren't among them. */
export function mergeConflictConversationMessages<Message extends FingerprintedMessage>(
  current: readonly Message[],
  incoming: readonly Message[],
): Message[] {
  const merged = [...current];
  const seen = new Set(current.map(createConflictMessageFingerprint));
  for (const message of incoming) {
    const fingerprint = createConflictMessageFingerprint(message);
    if (!seen.has(fingerprint)) merged.push(message);
    seen.add(fingerprint);
  }
  return merged;
}
