import { isOrvaneGateActive, runOrvaneGate } from '@/chat/request/orvaneGate';
import { publicConfig } from '@/chat/state/portalData';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { chatKey } from '@/chat/state/visit';
import type { OrvaneMetadata } from '@/core/orvane/types';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { runSendRoad } from './sendGuard';
import type { TakenContent } from './takenContent';

/** Checks the typed text and lets the message `goOut`: at once or, in preview mode, when the user confirms. */
export async function passPrivacyGate(
  { conversationId, text, sessionEnded }: TakenContent,
  goOut: (result?: OrvaneMetadata) => Promise<void>,
): Promise<void> {
  const { encryptionMode } = useChatSettingsStore.getState().get(chatKey(conversationId));
  setScreenState({ orvaneDetecting: isOrvaneGateActive(publicConfig(), encryptionMode) });
  const outcome = await runOrvaneGate(text, encryptionMode, publicConfig());
  if (sessionEnded.aborted) return;

  setScreenState({ orvaneDetecting: false });
  if (outcome.action === 'send') return goOut(outcome.metadata);
  const { metadata, checkFailed } = outcome;
  const send = () => runSendRoad(conversationId, () => goOut(metadata));
  setScreenState({ orvanePreview: { metadata, checkFailed, send } });
}

export async function handleOrvaneConfirm(): Promise<void> {
  const { orvanePreview } = screenState();
  setScreenState({ orvanePreview: null });
  await orvanePreview?.send();
}

/** Nothing is sent or stored, and the composer stays as it is. Also called once a confirmed sheet has gone. */
export function handleOrvaneCancel(): void {
  if (screenState().orvanePreview) setScreenState({ orvanePreview: null, outgoing: null });
}
