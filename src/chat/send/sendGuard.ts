import { sessionSignal } from '@/api/session/sessionSignal';
import { entryOf } from '@/chat/state/chatEntries';
import { showSendError } from '@/chat/state/screenState';
import { beginSendFlow, endSendFlow, sendFlowOf } from '@/chat/state/sendFlows';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { isCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { runExclusive } from '@/core/values/runExclusive';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';

/**
 * Runs the chat's send, retry or regenerate until its request is handed over: a second tap does nothing. What the
 * flow throws becomes the error line of its chat.
 */
export async function runSendFlow(conversationId: string | null, flow: () => Promise<void>): Promise<void> {
  const session = sessionSignal();
  const flag = sendFlowOf(conversationId)?.flag ?? { current: false };

  function onBusyChange(isBusy: boolean): void {
    if (session.aborted) return;
    if (isBusy) beginSendFlow(conversationId, flag);
    else endSendFlow(flag);
  }
  await runExclusive(flag, flow, onBusyChange).catch((error: unknown) => {
    if (!session.aborted) showSendError(conversationId, failureText(error, translate('common.chat.turn.sendFailed')));
  });
}

export function isBusy(conversationId: string | null): boolean {
  return (
    !!entryOf(conversationId)?.branchSwitch?.isWriting || chatStreaming.isStreamingActiveConversation(conversationId)
  );
}

export function refuseWhileStopping(conversationId: string | null): void {
  if (isCancelReconcilePending(conversationId)) throw new Error(translate('common.chat.errors.cancelReconcilePending'));
}

/** An answer may have been found running since the tap, and a message that goes out would push it off the screen. */
export function refuseWhileAnswering(conversationId: string | null): void {
  if (isBusy(conversationId)) throw new Error(translate('common.chat.errors.stillAnswering'));
}

/** Returns a `catch` handler that rethrows with a readable message, or with `fallback` if the error has none. */
export function rethrowAs(fallback: string): (error: unknown) => never {
  return (error) => {
    throw new Error(failureText(error, fallback));
  };
}
