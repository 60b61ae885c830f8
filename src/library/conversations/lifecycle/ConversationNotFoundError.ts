import { asText, isRecord } from '@/core/values/narrow';

const ERROR_NAME = 'ConversationNotFoundError';

export class ConversationNotFoundError extends Error {
  readonly conversationId: string;

  constructor(conversationId: string) {
    super(`Conversation not found: ${conversationId}`);
    this.name = ERROR_NAME;
    this.conversationId = conversationId;
  }
}

/** Also knows the error by its name, as it loses its class when it is copied. */
export function isConversationNotFoundError(error: unknown): error is ConversationNotFoundError {
  if (error instanceof ConversationNotFoundError) return true;
  return isRecord(error) && error.name === ERROR_NAME && Boolean(asText(error.conversationId));
}

export function getConversationNotFoundId(error: unknown): string | undefined {
  return isConversationNotFoundError(error) ? error.conversationId : undefined;
}

/** Storage may answer for a missing conversation with success and nothing in it. */
export function isMissingDialogProxyPayload(payload: unknown): boolean {
  return payload === undefined || payload === null || (isRecord(payload) && Object.keys(payload).length === 0);
}
