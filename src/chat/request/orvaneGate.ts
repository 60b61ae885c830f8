import { detectOrvaneEntities } from '@/api/services/orvane';
import type { PublicConfig } from '@/core/portal/publicConfig';
import type { ChatMessage } from '@/core/messages/types';
import type { OrvaneMetadata } from '@/core/orvane/types';
import { emptyOrvanePreviewMetadata, shouldProceedWithAutoOrvane } from '@/core/settings/orvaneResults';
import type { EncryptionMode } from '@/core/settings/types';

export type OrvaneGateOutcome =
  /** The message goes out now, with `metadata` when the check found something. */
  | { action: 'send'; metadata?: OrvaneMetadata }
  /** The user decides. After a failed check `metadata` is the empty record, which must not be shown as "nothing found". */
  | { action: 'preview'; metadata: OrvaneMetadata; checkFailed: boolean };

/** Whether `runOrvaneGate` will ask the portal, so that the screen shows the wait. */
export function isOrvaneGateActive(config: PublicConfig | undefined, encryptionMode: EncryptionMode): boolean {
  return config?.orvane?.enabled === true && encryptionMode !== 'off';
}

/** The privacy check before a send or an edit, of the typed text. Never fails. */
export async function runOrvaneGate(
  text: string,
  encryptionMode: EncryptionMode,
  config: PublicConfig | undefined,
): Promise<OrvaneGateOutcome> {
  if (!isOrvaneGateActive(config, encryptionMode)) return { action: 'send' };

  const result = await detectOrvaneEntities(text, {
    detectPII: config?.orvane?.autoDetectPII !== false,
    detectBiases: config?.orvane?.autoDetectBiases !== false,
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
