import type { SendArgs } from './requestTypes';

/** A message between the composer and the stored conversation. `chat/outbox/outbox.ts` explains its states. */
export type OutboxMessage = {
  args: SendArgs;
  state: 'sending' | 'unconfirmed' | 'refused' | 'taken';
  /** Once this is set, the chat offers "Retry send". */
  error?: string;
  /** A date, because the device keeps it. */
  sinceMs: number;
  /** The chat went on without the message. */
  isSetAside?: boolean;
};

/** Whether the list leaves the message out, since the chat has gone on without it and nothing says that it arrived. */
export function isHidden({ isSetAside, state }: OutboxMessage): boolean {
  return Boolean(isSetAside) && (state === 'unconfirmed' || state === 'refused');
}
