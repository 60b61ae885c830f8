import { useEffect, useRef, useState } from 'react';
import { sessionSignal } from '@/api/session/sessionSignal';
import { savePrimarySession } from '@/api/settings/chatListSettings';
import { useConversations, useSettings } from '@/api/sharedQueries';
import { rescueIfDeleted } from '@/chat/outbox/rescueUnlistedChat';
import { screenState } from '@/chat/state/screenState';
import { resolveRestoreTarget, shouldShowSessionRestoreLoader } from '@/core/chat-turn/restoreTarget';
import { isSoftDeletedConversation } from '@/core/conversations/list/visibility';
import { EMPTY_DRAFT, needsParking } from '@/core/drafts/newestDraft';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { loadLastConversationId, saveLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { hasChosenChat } from '@/state/chatChoice';
import { COMPOSER_DRAFT_NEW_CHAT_KEY, withDrafts } from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';

const PRIMARY_SESSION_DELAY_MS = 800;

type Restore = { phase: 'waiting' | 'restoring' | 'over'; targetId?: string };

/** The initial queries may take minutes, in which the user makes use of the new chat. */
function hasGoneOn(): boolean {
  const { sheet, mediaGenerationToolsOverride } = screenState();
  return hasChosenChat() || Boolean(sheet ?? mediaGenerationToolsOverride);
}

/** Whether a new chat's text was under way when the phone ended the app, or the page was reloaded. */
async function hasBegunText(): Promise<boolean> {
  const draft = await withDrafts(({ read }) => read(COMPOSER_DRAFT_NEW_CHAT_KEY)).catch(() => EMPTY_DRAFT);
  // Any text counts on a device, and in a browser tab that showed the new chat before a reload. In a tab that was just
  // opened, a text counts only if the chat list doesn't show it yet: another tab may have opened the new chat.
  return draft.text !== '' && (browserTabs.most === 1 || browserTabs.recallChat() === '' || needsParking(draft));
}

/** Makes the one attempt to reopen the last conversation, once both queries have their data. */
function useRestoreAttempt(): Restore {
  const { data: rows } = useConversations();
  const { data: settings } = useSettings();
  const [restore, setRestore] = useState<Restore>({ phase: 'waiting' });
  const hasBegun = useRef(false);

  useEffect(() => {
    if (hasBegun.current || !rows || !settings) return;
    hasBegun.current = true;
    const sessionEnded = sessionSignal();

    void loadLastConversationId().then(async (localSelectedId) => {
      // The index keeps deleted chats for a while, and the account still names the last one opened.
      const indexIds = new Set(rows.filter((row) => !isSoftDeletedConversation(row)).map((row) => row.id));
      if (localSelectedId && !indexIds.has(localSelectedId)) void rescueIfDeleted(localSelectedId);

      const staysInNewChat = !localSelectedId && (await hasBegunText());
      if (sessionEnded.aborted || staysInNewChat || hasGoneOn()) return setRestore({ phase: 'over' });
      if (shouldShowSessionRestoreLoader({ localSelectedId, settings })) setRestore({ phase: 'restoring' });
      const target = resolveRestoreTarget({ indexIds, localSelectedId, settings });
      if (target) {
        useAppStore.getState().setActiveConversationId(target.id);
        await saveLastConversationId(target.id);
      }
      setRestore({ phase: 'over', targetId: target?.id });
    });
  }, [rows, settings]);

  return restore;
}

/** Records the open conversation: on the device at once, in the account when the choice has settled. */
function useRecordedConversation(mayForget: boolean): void {
  const conversationId = useAppStore((state) => state.activeConversationId);
  const isListed = useConversations().data?.some((row) => row.id === conversationId) ?? false;
  const hasSettings = useSettings().data !== undefined;
  const savedPrimaryId = useRef<string>(undefined);

  useEffect(() => {
    if (!conversationId && mayForget) void saveLastConversationId(null);
  }, [conversationId, mayForget]);

  useEffect(() => {
    if (!conversationId || !isListed) return undefined;
    void saveLastConversationId(conversationId);
    if (!hasSettings || conversationId === savedPrimaryId.current) return undefined;
    const timer = setTimeout(() => {
      void savePrimarySession(conversationId).then((reply) => {
        if (reply) savedPrimaryId.current = conversationId;
      });
    }, PRIMARY_SESSION_DELAY_MS);
    return () => clearTimeout(timer);
  }, [conversationId, isListed, hasSettings]);
}

export function useSessionRestore(): { isRestoringSession: boolean; restoreTargetId: string | null } {
  const { phase, targetId = null } = useRestoreAttempt();
  // Before the restore is over, no conversation is active yet, and the stored id mustn't be cleared for that.
  useRecordedConversation(phase === 'over');
  return { isRestoringSession: phase === 'restoring', restoreTargetId: targetId };
}
