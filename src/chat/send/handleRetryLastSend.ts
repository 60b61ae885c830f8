import { entryOf } from '@/chat/state/chatEntries';
import { setScreenState } from '@/chat/state/screenState';
import { useAppStore } from '@/state/useAppStore';
import { executeSend } from './executeSend';
import { isBusy, refuseWhileStopping, runSendFlow } from './sendGuard';

/** Sends the open chat's failed message again, under the same ids, so that it is stored once. Spares the composer. */
export function handleRetryLastSend(): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  return runSendFlow(conversationId, async () => {
    const entry = entryOf(conversationId);
    if (!entry || isBusy(conversationId)) return;
    refuseWhileStopping(conversationId);
    setScreenState({ sendError: null });

    const { unsent, failure, messages } = entry;
    // An unsent message stands behind what was read since it failed.
    if (unsent?.error) await executeSend({ ...unsent.args, nextMessages: messages });
    else if (failure?.retry) await executeSend(failure.retry, { isStored: true });
  });
}
