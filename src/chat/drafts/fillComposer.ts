/** What a chat that has just opened puts into the empty composer. Each piece may arrive late, and in any order. */
import { cachedConversation } from '@/chat/state/conversationCache';
import { currentVisit, type Visit } from '@/chat/state/visit';
import { openParkedDraft, recallNewChatDraft } from '@/composer/restoreParkedDraft';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { useAppStore } from '@/state/useAppStore';
import { loadChatText } from './unsentMessages';

function fillText(visit: Visit, text: string): void {
  if (currentVisit() !== visit || visit.hasTyped) return;
  visit.ownsText = true;
  useAppStore.getState().setDraftMessage(text);
}

function fillFilesAndMentions({ composer }: Visit, { mentions, fileContents }: ComposerDraftInput): void {
  composer.mentions.resetMentions([...mentions, ...composer.mentions.getMentions()]);
  composer.uploads.restoreFromFileContents(fileContents, { keepAdded: true });
}

export async function loadDeviceText(visit: Visit): Promise<void> {
  const text = await loadChatText(visit.conversationId);
  // A parked draft that was quicker has looked at the device's text itself.
  if (!visit.ownsText) fillText(visit, text);
}

/** The new chat's text is on the device; its files and mentions are in the draft that it was parked in. */
export async function loadNewChatDraft(visit: Visit, textLoaded: Promise<void>): Promise<void> {
  visit.parkedDraft = 'reading';
  const [draft] = await Promise.all([recallNewChatDraft(), textLoaded]);
  if (currentVisit() !== visit || visit.conversationId !== null) return;
  if (draft) fillFilesAndMentions(visit, draft);
  visit.parkedDraft = 'restored';
}

/** Once a visit, as soon as the open conversation turns out to be a parked draft. */
export async function loadParkedDraft(visit: Visit): Promise<void> {
  const record = cachedConversation(visit.conversationId);
  if (visit.parkedDraft !== 'unread' || !record || !isParkedDraftConversation(record)) return;
  visit.parkedDraft = 'reading';
  const draft = await openParkedDraft(record);
  if (currentVisit() !== visit) return;
  fillText(visit, draft.text);
  fillFilesAndMentions(visit, draft);
  visit.parkedDraft = 'restored';
}
