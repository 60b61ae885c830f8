import { sessionSignal } from '@/api/session/sessionSignal';
import { completionCheckOf } from '@/chat/answer/reconcileCompletedTurn';
import { lookOnce } from '@/chat/opening/lookOnce';
import { entryOf } from '@/chat/state/chatEntries';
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

/** The server may have answered since the failure, and must not be asked twice. Throws if that stays unknown. */
async function checkForAnswer(conversationId: string): Promise<void> {
  const sessionEnded = sessionSignal();
  await completionCheckOf(conversationId);
  const { unsent, awaited } = entryOf(conversationId) ?? {};
  if (unsent ? unsent.state === 'refused' : !awaited) return;
  const look = await lookOnce(conversationId, sessionEnded);
  if (look.readError) throw look.readError;
  if (look.statusError && entryOf(conversationId)?.awaited) throw look.statusError;
}

/** Sends the open chat's failed message again, under the same ids, so that it is stored once. Spares the composer. */
export function handleRetryLastSend(): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  return runSendFlow(conversationId, async () => {
    if (!conversationId || isBusy(conversationId)) return;
    refuseWhileStopping(conversationId);
    setScreenState({ sendError: null });
    await checkForAnswer(conversationId);
    if (isBusy(conversationId)) return;

    const { unsent, failure } = entryOf(conversationId) ?? {};
    if (unsent?.error) await executeSend(renewed(unsent.args));
    else if (!unsent && failure?.retry) await executeSend(renewed(failure.retry), { isStored: true });
  });
}
