import type { SettingsDocument } from '@/core/settings/types';
import {
  resolveDefaultMediaGenerationToolIds,
  resolveUserDefaultMediaGenerationTools,
  type MediaGenerationFlags,
} from '@/core/tools/mediaToolIds';
import { asList } from '@/core/values/narrow';

/** Switching media generation on must yield some tool, even when the user's defaults name none. */
export function resolveBootstrapMediaToolsOnMasterEnable(
  settings: SettingsDocument | null | undefined,
  enabled = true,
  flags: MediaGenerationFlags = {},
): string[] {
  const userDefaults = resolveUserDefaultMediaGenerationTools(settings, enabled, flags);
  return userDefaults.length > 0 ? userDefaults : resolveDefaultMediaGenerationToolIds(enabled, flags);
}

export function shouldSeedConversationMediaGenerationTools(conversationTools: unknown): boolean {
  return asList(conversationTools).length === 0;
}

export function resolveMediaGenerationToolsForDisplay(conversationTools: string[] | null | undefined): {
  toolIds: string[];
  usesLegacyDefault: false;
} {
  return { toolIds: Array.isArray(conversationTools) ? conversationTools : [], usesLegacyDefault: false };
}
