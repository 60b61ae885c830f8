import { entryOf } from '@/chat/state/chatEntries';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { screenState, setScreenState, showSendError } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { isCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { runExclusive } from '@/core/chat-turn/runExclusive';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';

const sendInFlight = perSession(() => ({ current: false }));

/**
 * Runs one send, retry or regenerate at a time, until its request is handed over: a second tap does nothing.
 * What the flow throws becomes the error line of its chat.
 */
export async function runSendFlow(conversationId: string | null, flow: () => Promise<void>): Promise<void> {
  const session = sessionSignal();

  function onBusyChange(isSending: boolean): void {
    if (session.aborted) return;
    // Behind the privacy preview the message is still on its way.
    setScreenState({ isSending, ...(!isSending && !screenState().orvanePreview && { outgoing: null }) });
  }
  await runExclusive(sendInFlight(), flow, onBusyChange).catch((error: unknown) => {
    if (!session.aborted) showSendError(conversationId, failureText(error, translate('common.chat.turn.sendFailed')));
  });
}

export function isBusy(conversationId: string | null): boolean {
  return !!entryOf(conversationId)?.isSwitchingBranch || chatStreaming.isStreamingActiveConversation(conversationId);
}

export function refuseWhileStopping(conversationId: string | null): void {
  if (isCancelReconcilePending(conversationId)) throw new Error(translate('common.chat.errors.cancelReconcilePending'));
}

/** Returns a `catch` handler that rethrows with a readable message, or with `fallback` if the error has none. */
export function rethrowAs(fallback: string): (error: unknown) => never {
  return (error) => {
    throw new Error(failureText(error, fallback));
  };
}
