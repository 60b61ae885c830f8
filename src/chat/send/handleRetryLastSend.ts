import { sessionSignal } from '@/api/session/sessionSignal';
import { untilDialogReleased } from '@/api/storage/conversationWrites';
import { isTurnOrSwitchRunning, syncOnce } from '@/chat/opening/syncOnce';
import { noteFailed } from '@/chat/outbox/outbox';
import { composerContentOf } from '@/chat/outbox/returnedMessages';
import { entryOf, isAnswerDue, isOpen, lastUnsentOf, updateEntry } from '@/chat/state/chatEntries';
import { awaitInitialQueries, modelOfChat } from '@/chat/state/portalData';
import { setScreenState } from '@/chat/state/screenState';
import type { Resend, SendArgs } from '@/core/chat-turn/requestTypes';
import { isRootEdit } from '@/core/chat-turn/shownList';
import { positionOf } from '@/core/chat-turn/storedAnswers';
import { withModel } from '@/core/chat-turn/withModel';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { useAppStore } from '@/state/useAppStore';
import { executeSend } from './executeSend';
import { passPrivacyGate, rereadPrivacyMode } from './privacyGate';
import { isBusy, refuseWhileStopping, runSendFlow } from './sendGuard';

/** The message with the list as it is now, for the model picked since it was sent, else for its own. */
function renewed(args: Resend, picked: string): SendArgs {
  const { conversationId } = args;
  const { entry: model } = modelOfChat(conversationId, { picked, asked: args.userMessage.metadata?.modelId });
  if (!model) throw new Error(translate('common.chat.turn.modelsFailed'));
  const userMessage = withModel(args.userMessage, model);
  const shown = entryOf(conversationId)?.messages ?? [];
  const position = positionOf(shown, userMessage);
  return {
    ...args,
    userMessage,
    model,
    nextMessages: [...(position < 0 ? shown : shown.slice(0, position)), userMessage],
  };
}

/**
 * Syncs the chat, and returns whether the message may be sent again. The server may have taken or answered it since the
 * failure, perhaps for another tab, and must not be asked twice. Returns false if that stays unknown, and shows why.
 */
async function mayAskAgain(conversationId: string): Promise<boolean> {
  const sessionEnded = sessionSignal();
  // Beside a turn that is ending, the sync would leave out the status.
  await untilDialogReleased(conversationId);
  const [{ readError, statusError }] = await Promise.all([
    syncOnce(conversationId, sessionEnded),
    // A text that isn't checked again also goes out in the account's newest privacy mode.
    rereadPrivacyMode(),
  ]);
  const entry = entryOf(conversationId);
  const cause = readError ?? (entry?.awaited && statusError);
  // A retry must not ask twice for an answer that is being written, or isn't stored yet. While a message is unsent, an
  // answer that is due belongs to an earlier question. In a chat that was left meanwhile, the sync doesn't follow a
  // running answer, so each awaited one counts.
  const mayBeAnswered = (isAnswerDue(entry) && !lastUnsentOf(entry)) || (entry?.awaited && !isOpen(conversationId));
  const mustWait = mayBeAnswered || isTurnOrSwitchRunning(conversationId);
  if (!cause) return !sessionEnded.aborted && !mustWait;

  // The reason replaces the error that is shown, so that it too goes once the answer is found.
  const error = failureText(cause, translate('common.chat.turn.sendFailed'));
  const unsent = lastUnsentOf(entry);
  if (unsent) noteFailed(unsent.args, { error, isUnconfirmed: true });
  else if (entry?.failure) updateEntry(conversationId, { failure: { ...entry.failure, error } });
  return false;
}

/** The privacy mode may have changed since the first try. A text that was confirmed, or is stored, isn't asked about. */
async function sendAgain(args: SendArgs, picked: string): Promise<void> {
  const { conversationId, userMessage } = args;
  if (args.isConfirmed || isRootEdit(args)) return executeSend(renewed(args, picked));
  const { text } = composerContentOf(userMessage);
  const clearance = await passPrivacyGate({ conversationId, text, sessionEnded: sessionSignal() });
  const isStillUnsent = lastUnsentOf(entryOf(conversationId))?.args === args;
  if (!clearance || !isStillUnsent || isBusy(conversationId)) return;
  const { result, isConfirmed } = clearance;
  const checked = result ? { ...userMessage, orvaneMetadata: result } : userMessage;
  await executeSend(renewed({ ...args, userMessage: checked, isConfirmed }, picked));
}

/**
 * Sends the open chat's failed message again, under the same ids, so that it is stored once. It leaves the
 * composer alone.
 */
export function handleRetryLastSend(): Promise<void> {
  const { activeConversationId: conversationId, pickedModelId } = useAppStore.getState();
  return runSendFlow(conversationId, async () => {
    if (!conversationId || isBusy(conversationId)) return;
    refuseWhileStopping(conversationId);
    setScreenState({ sendError: null });
    await awaitInitialQueries(conversationId);
    if (!(await mayAskAgain(conversationId)) || isBusy(conversationId)) return;

    const entry = entryOf(conversationId);
    const unsent = lastUnsentOf(entry);
    if (unsent?.error) await sendAgain(unsent.args, pickedModelId);
    else if (!unsent && entry?.failure?.retry)
      await executeSend(renewed(entry.failure.retry, pickedModelId), { isStored: true });
  });
}
