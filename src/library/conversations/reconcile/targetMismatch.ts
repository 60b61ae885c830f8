import { asList, isRecord } from '@/core/values/narrow';

type Messages = readonly { role: string }[];

/** A stored conversation, flattened or branched. */
type StoredSource = { messages?: Messages; dialog?: readonly unknown[] } | null | undefined;

export type ConversationTargetCheck =
  | { ok: true }
  | {
      ok: false;
      code: 'CONVERSATION_TARGET_MISMATCH';
      reason: string;
      clientPriorUserTurnCount: number;
      storedUserTurnCount: number;
      conversationId: string;
    };

function countUserMessages(messages: Messages): number {
  return messages.filter(({ role }) => role === 'user').length;
}

/** Counts the listed messages, or without any those of every branch of the document. */
export function countStoredUserTurns(stored: StoredSource): number {
  if (stored?.messages?.length) return countUserMessages(stored.messages);

  // A dialog is as deep as the chat is long, too deep for recursion.
  const pending = [...asList(stored?.dialog)];
  let count = 0;
  while (pending.length > 0) {
    const node = pending.pop();
    if (!isRecord(node)) continue;
    if (node.type === 'user') count += 1;
    pending.push(...asList(node.response));
  }
  return count;
}

export function countClientPriorUserTurns(
  messages: Messages | null | undefined,
  { excludeTrailingUserDelta }: { excludeTrailingUserDelta?: boolean } = {},
): number {
  const isLastExcluded = excludeTrailingUserDelta && messages?.at(-1)?.role === 'user';
  return countUserMessages(messages ?? []) - (isLastExcluded ? 1 : 0);
}

/** Catches the first message of a new chat on its way into a conversation that already has some. */
export function evaluateConversationTargetMismatch(request: {
  contextOverride?: unknown;
  isAppendOperation?: boolean;
  clientPriorUserTurnCount?: number;
  storedSource: StoredSource;
  conversationId: string;
}): ConversationTargetCheck {
  if (request.contextOverride || !request.isAppendOperation || request.clientPriorUserTurnCount !== 0)
    return { ok: true };
  const storedUserTurnCount = countStoredUserTurns(request.storedSource);
  if (storedUserTurnCount === 0) return { ok: true };
  return {
    ok: false,
    code: 'CONVERSATION_TARGET_MISMATCH',
    reason:
      'Client reported a new conversation (0 prior user turns) but storage already has user messages for this dialog id.',
    clientPriorUserTurnCount: 0,
    storedUserTurnCount,
    conversationId: request.conversationId,
  };
}
