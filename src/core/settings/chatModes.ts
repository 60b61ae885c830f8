import { asRecord } from '@/core/values/narrow';
import type { ChatView, EncryptionMode, OrvaneMode } from './types';

export function orvaneModeToEncryptionMode(mode: unknown): EncryptionMode {
  if (mode === 'preview') return 'preview';
  return mode === 'disabled' || mode === 'off' ? 'off' : 'auto';
}

export function encryptionModeToOrvaneMode(mode: unknown): OrvaneMode {
  if (mode === 'preview') return 'preview';
  return mode === 'off' ? 'disabled' : 'auto';
}

/** Of several modes, the one that checks most. */
export function strictestMode(modes: readonly EncryptionMode[]): EncryptionMode {
  return (['preview', 'auto'] as const).find((mode) => modes.includes(mode)) ?? 'off';
}

export function encryptionModeToBoolean(mode: unknown): boolean {
  return mode !== 'off';
}

/** A conversation's own mode wins over the account's. */
export function resolveEncryptionModeForHydrate(metadata: unknown, accountMode?: unknown): EncryptionMode {
  const { encryptionMode, orvaneMode } = asRecord(metadata) ?? {};
  return orvaneModeToEncryptionMode(encryptionMode ?? orvaneMode ?? accountMode);
}

export function chatViewFromSimplifiedChatView(simplifiedChatView: unknown): ChatView {
  return simplifiedChatView === false ? 'advanced' : 'basic';
}

export function simplifiedChatViewFromChatView(chatView: ChatView): boolean {
  return chatView === 'basic';
}
