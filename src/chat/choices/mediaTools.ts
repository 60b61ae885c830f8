/*
 * The open chat's media tool switches. The screen state holds a new chat's list. A conversation's entry holds a changed
 * list until it is stored: that may have to wait for a whole answer, and reads bring the old list meanwhile.
 */
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import { persistConversationMediaGenerationTools } from '@/api/storage/persistConversationMediaGenerationTools';
import { dropEntryIfIdle, entryOf, isOpen, updateEntry } from '@/chat/state/chatEntries';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { accountSettings, publicConfig } from '@/chat/state/portalData';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { resolveDisplayedMediaTools, toggleMediaToolId } from '@/core/chat-turn/mediaToolSwitches';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { useAppStore } from '@/state/useAppStore';
import { missedFailureReporter } from '@/ui/missedFailures';

/** Rejects when the list isn't stored, unless a newer one has taken its place or the session has ended. */
export async function storeMediaTools(conversationId: string, toolIds: string[]): Promise<void> {
  const isNewest = () => entryOf(conversationId)?.unsavedMediaTools === toolIds;
  updateEntry(conversationId, { unsavedMediaTools: toolIds });
  try {
    await persistConversationMediaGenerationTools(conversationId, toolIds);
    if (isNewest()) patchCachedConversation(conversationId, { mediaGenerationTools: toolIds });
  } catch (error) {
    if (isNewest()) throw error;
  } finally {
    if (isNewest()) {
      updateEntry(conversationId, { unsavedMediaTools: undefined });
      markConversationStale(conversationId);
      dropEntryIfIdle(conversationId);
    }
  }
}

export function displayedToolIds(conversationId: string | null): string[] {
  return resolveDisplayedMediaTools({
    unsaved: conversationId ? entryOf(conversationId)?.unsavedMediaTools : screenState().mediaGenerationToolsOverride,
    conversation: cachedConversation(conversationId),
    settings: accountSettings(),
    imageStudioEnabled: publicConfig()?.imageStudio?.enabled,
  });
}

export async function handleToggleMediaTool(toolId: string): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  const toolIds = toggleMediaToolId(displayedToolIds(conversationId), toolId);
  const reportMissed = missedFailureReporter();
  setScreenState({ mediaToolError: null });
  if (!conversationId) return setScreenState({ mediaGenerationToolsOverride: toolIds });

  await storeMediaTools(conversationId, toolIds).catch((error: unknown) => {
    const what = translate('common.chat.tools.mediaSaveFailed');
    const why = failureText(error, what);
    if (isOpen(conversationId) && screenState().sheet === 'tools') setScreenState({ mediaToolError: why });
    else reportMissed({ what, why });
  });
}
