import type { SettingsDocument } from '@/core/settings/types';
import { NIL_CONVERSATION_ID } from '@/core/streaming/applyStreamEvent';
import { asRecord } from '@/core/values/narrow';

type Settings = SettingsDocument | null | undefined;
type Remembered = { localSelectedId: string | null | undefined; settings: Settings };

export type RestoreTarget = { id: string; source: 'local' | 'primary' };

export function isRealConversationId(value: unknown): value is string {
  return typeof value === 'string' && value !== '' && value !== NIL_CONVERSATION_ID;
}

export function isRestoreLastConversationOnReloadEnabled(settings: Settings): boolean {
  return settings?.restoreLastConversationOnReload === true;
}

export function resolvePrimaryConversationId(settings: Settings): string | null {
  const candidates = [asRecord(settings?.session)?.primaryConversationId, settings?.selectedConversation];
  return candidates.find(isRealConversationId) ?? null;
}

/** The device's own last conversation wins over the account's, even when that is newer. */
export function resolveRestoreTarget({
  indexIds,
  localSelectedId,
  settings,
}: Remembered & { indexIds: ReadonlySet<string> }): RestoreTarget | null {
  if (!isRestoreLastConversationOnReloadEnabled(settings)) return null;
  if (isRealConversationId(localSelectedId) && indexIds.has(localSelectedId)) {
    return { id: localSelectedId, source: 'local' };
  }
  const primaryId = resolvePrimaryConversationId(settings);
  return primaryId && indexIds.has(primaryId) ? { id: primaryId, source: 'primary' } : null;
}

export function shouldShowSessionRestoreLoader({ localSelectedId, settings }: Remembered): boolean {
  if (!isRestoreLastConversationOnReloadEnabled(settings)) return false;
  return isRealConversationId(localSelectedId) || resolvePrimaryConversationId(settings) !== null;
}
