/*
 * The privacy check (Orvane) before a new or edited message. It fails closed: unless the chat's mode is known not to
 * be "preview", or the portal is known to have the check switched off, nothing goes out before the user confirms.
 */
import { detectOrvaneEntities } from '@/api/services/orvane';
import { isOpen } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { accountSettings, publicConfig } from '@/chat/state/portalData';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { chatKey } from '@/chat/state/visit';
import type { ChatMessage } from '@/core/messages/types';
import type { OrvaneMetadata } from '@/core/orvane/types';
import type { PublicConfig } from '@/core/portal/publicConfig';
import { emptyOrvanePreviewMetadata, shouldProceedWithAutoOrvane } from '@/core/settings/orvaneResults';
import type { EncryptionMode } from '@/core/settings/types';
import { awaitsAccountMode, useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { hydrateConversationSettings } from '@/state/chat-settings/watchOpenChatSettings';
import { runSendFlow } from './sendGuard';
import type { TakenContent } from './takenContent';

type OrvaneGateOutcome =
  /** The message goes out now, with `metadata` when the check found something. */
  | { action: 'send'; metadata?: OrvaneMetadata }
  /**
   * The user decides. After a failed check `metadata` is the empty record, which must not be shown as "nothing
   * found".
   */
  | { action: 'preview'; metadata: OrvaneMetadata; checkFailed: boolean };

/** Checks the typed text. An undefined mode or config is one that could not be read. Never fails. */
export async function runOrvaneGate(
  text: string,
  encryptionMode: EncryptionMode | undefined,
  config: PublicConfig | undefined,
): Promise<OrvaneGateOutcome> {
  if (encryptionMode === 'off' || (config && config.orvane?.enabled !== true)) return { action: 'send' };
  if (!config || !encryptionMode) {
    if (encryptionMode === 'auto') return { action: 'send' };
    return { action: 'preview', metadata: emptyOrvanePreviewMetadata(), checkFailed: true };
  }

  const result = await detectOrvaneEntities(text, {
    detectPII: config.orvane?.autoDetectPII !== false,
    detectBiases: config.orvane?.autoDetectBiases !== false,
  });
  if (encryptionMode === 'preview') {
    const checkFailed = result === null && text.trim() !== '';
    return { action: 'preview', metadata: result ?? emptyOrvanePreviewMetadata(), checkFailed };
  }
  return result && shouldProceedWithAutoOrvane(result) ? { action: 'send', metadata: result } : { action: 'send' };
}

/**
 * The message with the gate's result. An edited message arrives with the result of `textBeforeEdit`,
 * which quotes the personal data of that text: it stays only while the text is the same.
 */
export function withOrvaneResult(
  message: ChatMessage,
  result: OrvaneMetadata | undefined,
  textBeforeEdit?: string,
): ChatMessage {
  if (result) return { ...message, orvaneMetadata: result };
  if (message.content === textBeforeEdit) return message;
  const { orvaneMetadata: _outdated, ...withoutResult } = message;
  return withoutResult;
}

function knownEncryptionMode({ conversationId, choices }: TakenContent): EncryptionMode | undefined {
  // Leaving the new chat and entering it again resets its settings, but not those of the message that is on its way.
  if (!conversationId && choices.settings.encryptionMode === 'preview') return 'preview';
  // A conversation may have a mode of its own, which wins over the account's.
  const record = cachedConversation(conversationId);
  if (conversationId && (!record || record.isStandIn)) return undefined;
  if (conversationId && !isOpen(conversationId)) hydrateConversationSettings(conversationId);

  const key = chatKey(conversationId);
  const isKnown = accountSettings() !== undefined || !awaitsAccountMode(key);
  return isKnown ? useChatSettingsStore.getState().get(key).encryptionMode : undefined;
}

/** Checks the typed text and calls `goOut`: at once or, behind the preview sheet, when the user confirms. */
export async function passPrivacyGate(
  taken: TakenContent,
  goOut: (result?: OrvaneMetadata) => Promise<void>,
): Promise<void> {
  const { conversationId, text, sessionEnded } = taken;
  const encryptionMode = knownEncryptionMode(taken);
  setScreenState({ orvaneDetecting: publicConfig()?.orvane?.enabled === true && encryptionMode !== 'off' });
  const outcome = await runOrvaneGate(text, encryptionMode, publicConfig());
  if (sessionEnded.aborted) return;

  setScreenState({ orvaneDetecting: false });
  if (outcome.action === 'send') return goOut(outcome.metadata);
  const { metadata, checkFailed } = outcome;
  const send = () => runSendFlow(conversationId, () => goOut(metadata));
  setScreenState({ orvanePreview: { metadata, checkFailed, send } });
}

export async function handleOrvaneConfirm(): Promise<void> {
  const { orvanePreview } = screenState();
  setScreenState({ orvanePreview: null });
  await orvanePreview?.send();
}

/** Nothing is sent or stored, and the composer stays as it is. A confirmed sheet also calls this when it has closed. */
export function handleOrvaneCancel(): void {
  if (screenState().orvanePreview) setScreenState({ orvanePreview: null, outgoing: null });
}
