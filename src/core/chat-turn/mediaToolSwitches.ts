import type { Conversation } from '@/core/conversations/types';
import type { SettingsDocument } from '@/core/settings/types';
import { resolveToolAccessFromSettings, sanitizeStringArray } from '@/core/tools/toolAccess';
import { resolveMediaGenerationToolsForSend } from '@/core/tools/turnMediaTools';

export function readConversationMediaGenerationTools(conversation: Conversation | undefined): string[] | undefined {
  return sanitizeStringArray(conversation?.mediaGenerationTools);
}

/** The media tools that show as switched on: those that a turn would get. */
export function resolveDisplayedMediaTools(sources: {
  /** What the user has switched and storage doesn't hold yet. */
  unsaved?: string[];
  conversation?: Conversation;
  settings?: SettingsDocument;
  imageStudioEnabled?: boolean;
}): string[] {
  const { unsaved, conversation, settings, imageStudioEnabled } = sources;
  return resolveMediaGenerationToolsForSend(
    unsaved ?? readConversationMediaGenerationTools(conversation),
    resolveToolAccessFromSettings(settings).internal.mediaGeneration,
    settings,
    imageStudioEnabled !== false,
  );
}

export function toggleMediaToolId(list: readonly string[], id: string): string[] {
  return list.includes(id) ? list.filter((listed) => listed !== id) : [...list, id];
}
