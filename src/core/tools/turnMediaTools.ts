import type { SettingsDocument } from '@/core/settings/types';
import { resolveUserDefaultMediaGenerationTools, type MediaGenerationFlags } from './mediaToolIds';

/** A conversation's own choice is taken exactly as stored; only without one do the account's defaults apply. */
export function resolveMediaGenerationToolsForSend(
  conversationTools: string[] | null | undefined,
  channelEnabled: boolean,
  settings: SettingsDocument | null | undefined,
  imageStudioEnabled = true,
  flags?: MediaGenerationFlags,
): string[] {
  if (!channelEnabled) return [];
  if (Array.isArray(conversationTools)) return conversationTools;
  return resolveUserDefaultMediaGenerationTools(settings, imageStudioEnabled, flags);
}
