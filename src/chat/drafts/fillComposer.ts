/** Fills the empty composer of a chat that has just opened. Each piece may arrive late, and in any order. */
import { cachedConversation } from '@/chat/state/conversationCache';
import { chatKey, type Visit } from '@/chat/state/visit';
import { createBackoff } from '@/chat/turn/createBackoff';
import { openParkedDraft, recallNewChatDraft } from '@/state/drafts/restoreParkedDraft';
import { composerUploads } from '@/composer/composerUploads';
import { composerMentions } from '@/mentions/useComposerMentions';
import { draftFingerprint } from '@/core/drafts/draftContent';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { loadComposerDraft } from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';
import { fillInReturnedMessages } from './returnedMessages';

function fillText(visit: Visit, text: string): void {
  if (visit.ended.aborted || visit.text === 'typed') return;
  visit.text = 'loaded';
  useAppStore.getState().setDraftMessage(text);
}

const NO_DRAFT: ComposerDraftInput = { text: '', mentions: [], fileContents: [] };

function restoreFilesAndMentions(visit: Visit, draft: ComposerDraftInput): void {
  composerMentions.restoreMentions(draft.mentions);
  composerUploads.restoreFromFileContents(draft.fileContents, { keepAdded: true });
  visit.parkedDraft = 'restored';
  visit.parkedContent = draftFingerprint(draft);
}

export function emptyComposer(): void {
  composerUploads.clear();
  composerMentions.resetMentions();
  useAppStore.getState().setDraftMessage('');
}

export async function loadDeviceText(visit: Visit): Promise<void> {
  const text = await loadComposerDraft(chatKey(visit.conversationId));
  // A parked draft that loaded first has read the device's text itself.
  if (visit.text === 'loading') fillText(visit, text);
  fillInReturnedMessages();
}

/** The new chat's text is on the device; its files and mentions are in the draft that it was parked in. */
export async function loadNewChatDraft(visit: Visit, textLoaded: Promise<void>): Promise<void> {
  visit.parkedDraft = 'reading';
  const isOver = () => visit.ended.aborted || visit.conversationId !== null;
  const pause = createBackoff(visit.ended);
  while (!isOver()) {
    const [draft] = await Promise.all([recallNewChatDraft().catch(() => 'failed' as const), textLoaded]);
    if (isOver()) return;
    if (draft !== 'failed') return restoreFilesAndMentions(visit, draft ?? NO_DRAFT);
    await pause({ hasFailed: true });
  }
}

/** Runs once per visit, as soon as the open conversation turns out to be a parked draft. */
export async function loadParkedDraft(visit: Visit): Promise<void> {
  const record = cachedConversation(visit.conversationId);
  if (visit.parkedDraft !== 'unread' || !record || !isParkedDraftConversation(record)) return;
  visit.parkedDraft = 'reading';
  const draft = await openParkedDraft(record);
  if (visit.ended.aborted) return;
  fillText(visit, draft.text);
  restoreFilesAndMentions(visit, draft);
  // A text from the device is one that the stored draft lacks.
  if (await loadComposerDraft(record.id)) visit.parkedContent = undefined;
}
