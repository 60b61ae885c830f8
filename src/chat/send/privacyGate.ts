/*
 * The privacy check (Orvane) before a new or edited message. It fails closed: unless the chat's mode is known not to
 * be "preview", or the portal is known to have the check switched off, nothing goes out before the user confirms.
 */
import { queryClient } from '@/api/queryClient';
import { detectOrvaneEntities } from '@/api/services/orvane';
import { readUnsavedPreview } from '@/api/settings/unsavedPrivacyMode';
import { publicConfigQuery, settingsQuery } from '@/api/sharedQueries';
import { isOpen } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { accountSettings, publicConfig } from '@/chat/state/portalData';
import { screenState, viewRequests } from '@/chat/state/screenState';
import { updateSendFlow } from '@/chat/state/sendFlows';
import { chatKey } from '@/chat/state/visit';
import type { ChatMessage } from '@/core/messages/types';
import type { OrvaneMetadata } from '@/core/orvane/types';
import type { PublicConfig } from '@/core/portal/publicConfig';
import { emptyOrvanePreviewMetadata, shouldProceedWithAutoOrvane } from '@/core/settings/orvaneResults';
import type { EncryptionMode } from '@/core/settings/types';
import { wait } from '@/platform/wait';
import { chatSettingsInForce, hydrateConversationSettings } from '@/state/chat-settings/watchOpenChatSettings';

const MODE_READ_MS = 3000;

type OrvaneGateOutcome =
  /** The message goes out now, with `metadata` when the check found something. */
  | { action: 'send'; metadata?: OrvaneMetadata }
  /**
   * The user decides. After a failed check `metadata` is the empty record, which must not be shown as "nothing
   * found".
   */
  | { action: 'preview'; metadata: OrvaneMetadata; checkFailed: boolean };

const isSwitchedOff = (config: PublicConfig | undefined) => config !== undefined && config.orvane?.enabled !== true;

/** An administrator may have switched the check on meanwhile. Only "preview" waits to learn it. Never fails. */
async function rereadCheckSwitch(mode: EncryptionMode | undefined): Promise<void> {
  const read = queryClient.prefetchQuery({ ...publicConfigQuery, retry: false });
  if (mode === 'preview' && isSwitchedOff(publicConfig())) await Promise.race([read, wait(MODE_READ_MS)]);
}

/**
 * Reads the account's mode again before a text goes out, since another tab or device may have changed it. Never fails:
 * without an answer in time the settings stay as they are.
 */
export async function rereadPrivacyMode(): Promise<void> {
  if (isSwitchedOff(publicConfig())) return;
  // A read that is under way may have been answered before the change. Whoever waits for it gets this one.
  void queryClient.cancelQueries({ queryKey: settingsQuery.queryKey }, { revert: false, silent: true });
  const read = queryClient.prefetchQuery({ ...settingsQuery, staleTime: 0, retry: false });
  await Promise.all([Promise.race([read, wait(MODE_READ_MS)]), readUnsavedPreview()]);
}

/** Checks the typed text. An undefined mode or config is one that could not be read. Never fails. */
export async function runOrvaneGate(
  text: string,
  encryptionMode: EncryptionMode | undefined,
  config: PublicConfig | undefined,
): Promise<OrvaneGateOutcome> {
  if (encryptionMode === 'off' || isSwitchedOff(config)) return { action: 'send' };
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

export type CheckedText = { conversationId: string | null; text: string; sessionEnded: AbortSignal };

function knownEncryptionMode({ conversationId }: CheckedText): EncryptionMode | undefined {
  // A conversation may have a mode of its own, which wins over the account's.
  const record = cachedConversation(conversationId);
  if (conversationId && (!record || record.isStandIn)) return undefined;
  if (conversationId && !isOpen(conversationId)) hydrateConversationSettings(conversationId);

  return accountSettings() && chatSettingsInForce(chatKey(conversationId)).encryptionMode;
}

/** Says that a message may go out. `isConfirmed`: the user has seen the check's result in the preview. */
export type Clearance = { result?: OrvaneMetadata; isConfirmed?: true };

function checkAs(encryptionMode: EncryptionMode | undefined, { conversationId, text }: CheckedText) {
  const isDetecting = publicConfig()?.orvane?.enabled === true && encryptionMode !== 'off';
  updateSendFlow(conversationId, { isDetecting });
  // A row at the list's end says that the check runs. An edited message and its new answer stand further up.
  if (isDetecting && isOpen(conversationId) && !screenState().editTarget) viewRequests.emit('jumpToEnd');
  return runOrvaneGate(text, encryptionMode, publicConfig());
}

/** Checks the typed text, and returns nothing if the user turned back in the preview or the session has ended. */
export async function passPrivacyGate(checked: CheckedText): Promise<Clearance | undefined> {
  const { conversationId, sessionEnded } = checked;
  const modeAtTap = knownEncryptionMode(checked);
  await rereadCheckSwitch(modeAtTap);
  if (sessionEnded.aborted) return undefined;
  const [outcomeAtTap] = await Promise.all([checkAs(modeAtTap, checked), rereadPrivacyMode()]);
  if (sessionEnded.aborted) return undefined;
  const encryptionMode = knownEncryptionMode(checked);
  const outcome = encryptionMode === modeAtTap ? outcomeAtTap : await checkAs(encryptionMode, checked);
  if (sessionEnded.aborted) return undefined;

  updateSendFlow(conversationId, { isDetecting: false });
  if (outcome.action === 'send') return { result: outcome.metadata };
  const { metadata: result, checkFailed } = outcome;
  const isConfirmed = await new Promise<boolean>((answer) =>
    updateSendFlow(conversationId, { preview: { metadata: result, checkFailed, answer } }),
  );
  updateSendFlow(conversationId, { preview: undefined });
  return isConfirmed && !sessionEnded.aborted ? { result, isConfirmed } : undefined;
}
