import { sessionSignal } from '@/api/session/sessionSignal';
import { completionCheckOf } from '@/chat/answer/reconcileCompletedTurn';
import { changeUnsent } from '@/chat/drafts/unsentMessages';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { lookOnce } from '@/chat/opening/lookOnce';
import { entryOf, updateEntry } from '@/chat/state/chatEntries';
import { modelContext } from '@/chat/state/portalData';
import { setScreenState } from '@/chat/state/screenState';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { positionOf } from '@/core/chat-turn/storedAnswers';
import { resolveTurnModel } from '@/core/chat-turn/turnModel';
import { useAppStore } from '@/state/useAppStore';
import { executeSend } from './executeSend';
import { isBusy, refuseWhileStopping, runSendFlow } from './sendGuard';

/** The message with the list as it is now, and with a model that the portal still offers. */
function renewed(args: SendArgs): SendArgs {
  const { conversationId, userMessage } = args;
  const shown = entryOf(conversationId)?.messages ?? [];
  const position = positionOf(shown, userMessage);
  return {
    ...args,
    model: resolveTurnModel(args.model.id, modelContext(conversationId)) ?? args.model,
    nextMessages: [...(position < 0 ? shown : shown.slice(0, position)), userMessage],
  };
}

/** The server may have answered since the failure, and must not be asked twice. Returns false if that stays unknown. */
async function checkForAnswer(conversationId: string): Promise<boolean> {
  const sessionEnded = sessionSignal();
  await completionCheckOf(conversationId);
  const before = entryOf(conversationId);
  if (before?.unsent ? before.unsent.state === 'refused' : !before?.awaited) return !sessionEnded.aborted;

  const { readError, statusError } = await lookOnce(conversationId, sessionEnded);
  const { unsent, failure, awaited } = entryOf(conversationId) ?? {};
  const cause = readError ?? (awaited && statusError);
  if (!cause) return !sessionEnded.aborted;

  // The reason replaces the error that is shown, so that it too goes once the answer is found.
  const error = failureText(cause, translate('common.chat.turn.sendFailed'));
  if (unsent) changeUnsent(unsent, { error });
  else if (failure) updateEntry(conversationId, { failure: { ...failure, error } });
  return false;
}

/**
 * Sends the open chat's failed message again, under the same ids, so that it is stored once. It leaves the
 * composer alone.
 */
export function handleRetryLastSend(): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  return runSendFlow(conversationId, async () => {
    if (!conversationId || isBusy(conversationId)) return;
    refuseWhileStopping(conversationId);
    setScreenState({ sendError: null });
    if (!(await checkForAnswer(conversationId)) || isBusy(conversationId)) return;

    const { unsent, failure } = entryOf(conversationId) ?? {};
    if (unsent?.error) await executeSend(renewed(unsent.args));
    else if (!unsent && failure?.retry) await executeSend(renewed(failure.retry), { isStored: true });
  });
}
