/*
 * The open chat's composer and its copy on the device.
 *
 * The composer is saved a moment after typing pauses, and at once when the chat or the app is left. A save repeats on
 * the device what has changed in this composer since the last one. So whatever else was written there meanwhile stays:
 * by another browser tab, or by a draft that was still loading. In the other direction, a change that the composer
 * doesn't know yet is put under what was typed in it.
 */
import { perSession } from '@/api/session/sessionSignal';
import { withChange } from '@/core/drafts/draftChanges';
import { draftFingerprint } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT, type DeviceDraft } from '@/core/drafts/newestDraft';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { withDrafts, type Drafts } from './composerDrafts';

const TYPING_PAUSE_MS = 600;

/** The composer, as the chat screen hands it in. */
export type Composer = { read: () => ComposerDraftInput; fill: (content: ComposerDraftInput) => void };

type OpenDraft = {
  key: string;
  composer: Composer;
  /** The part of the device's draft that this composer holds. */
  saved: ComposerDraftInput;
  isLoaded: boolean;
  /** What the composer held when the chat was left. */
  left?: ComposerDraftInput;
  /** Why the device couldn't store the draft. */
  failure?: unknown;
};

type DraftChange = (draft: DeviceDraft, drafts: Drafts) => DeviceDraft | Promise<DeviceDraft>;

const session = perSession<{ open?: OpenDraft; pause?: ReturnType<typeof setTimeout> }>(() => ({}));

const isSame = (one: ComposerDraftInput, other: ComposerDraftInput) =>
  one.text === other.text && one.edit?.text === other.edit?.text && draftFingerprint(one) === draftFingerprint(other);

/** Takes up a change of the device's draft, and leaves what was typed since `typed` in its place. */
function show(open: OpenDraft, next: DeviceDraft, typed: ComposerDraftInput): void {
  open.composer.fill(withChange(next, { from: typed, to: open.composer.read() }));
  open.saved = next;
  open.isLoaded = true;
}

export function warnOfUnsavedText(error: unknown): void {
  logWarning('ChatScreen', 'failed to save the composer text', error);
}

/** Whether `draft` holds that content unchanged, by itself or beside others. */
const holds = (draft: DeviceDraft, content: ComposerDraftInput) =>
  !isSame(withChange(draft, { from: content, to: EMPTY_DRAFT }), draft);

/**
 * Changes a chat's draft on the device, once its composer is saved. An open composer shows the change. Returns the new
 * draft, which stays in memory if the device can't store it. Rejects only when the device can't read the draft.
 */
export function updateDraft(id: string, change?: DraftChange): Promise<DeviceDraft> {
  const current = session();
  const open = current.open?.key === id ? current.open : undefined;

  return withDrafts(async (drafts) => {
    const stored = await drafts.read(id);
    const typed = open && (open.left ?? open.composer.read());
    const hasChanged = open && typed && !isSame(open.saved, typed);
    const draft = hasChanged ? withChange(stored, { from: open.saved, to: typed }) : stored;
    const next = (await change?.(draft, drafts)) ?? draft;
    if (open && typed) {
      const isNews = !open.isLoaded || !isSame(draft, next);
      if (isNews && current.open === open) show(open, next, typed);
      else open.saved = typed;
    }
    if (JSON.stringify(next) === JSON.stringify(stored) && drafts.isWritten(id)) return next;
    const failure = await drafts.write(id, next).then(
      () => undefined,
      (error: unknown) => error,
    );
    if (failure) warnOfUnsavedText(failure);
    if (open) open.failure = failure;
    return next;
  });
}

/** The composer belongs to this chat from now on. Resolves when it shows the chat's draft. */
export async function openDraft(key: string, composer: Composer): Promise<void> {
  const open: OpenDraft = { key, composer, saved: EMPTY_DRAFT, isLoaded: false };
  session().open = open;
  await updateDraft(key).catch((error: unknown) => logWarning('openDraft', 'failed to read the draft', error));
  open.isLoaded = true;
}

/**
 * Shows the device's draft if another tab has sent or changed what this composer holds. What was typed here since the
 * last save stays, and so does all while the composer isn't free.
 */
export function followOtherTabs(isFree: () => boolean): Promise<void> {
  const current = session();
  const { open } = current;
  return withDrafts(async ({ read }) => {
    if (!open?.isLoaded) return;
    const stored = await read(open.key);
    const { saved } = open;
    const isIdle = current.open === open && isSame(saved, open.composer.read()) && isFree();
    const hasGone = draftFingerprint(saved) !== draftFingerprint(stored) && !holds(stored, saved);
    if (isIdle && hasGone) show(open, stored, saved);
  }).catch(warnOfUnsavedText);
}

export function isDraftLoaded(): boolean {
  return session().open?.isLoaded === true;
}

/** The new chat has got a conversation. Whatever its composer holds goes with it. */
export function moveOpenDraft(conversationId: string): void {
  const current = session();
  const { open } = current;
  if (!open) return;
  const { key, composer } = open;
  open.left = composer.read();
  current.open = { key: conversationId, composer, saved: EMPTY_DRAFT, isLoaded: true };
  withDrafts(async ({ read, write }) => {
    await write(key, withChange(await read(key), { from: open.saved, to: EMPTY_DRAFT }));
  }).catch(warnOfUnsavedText);
}

/** Rejects when the device can't store the text, which then stays in memory and is due for the next save. */
export async function persistCurrentComposerDraft(): Promise<void> {
  const { open, pause } = session();
  clearTimeout(pause);
  // A device whose storage is blocked must not hold up a user who has typed nothing.
  if (!open || (isSame(open.saved, open.composer.read()) && !open.failure)) return;
  await updateDraft(open.key).catch((error: unknown) => (open.failure = error));
  if (open.failure) throw new Error(translate('common.chat.composer.textNotKept'), { cause: open.failure });
}

/** The same save for a caller that can't wait for it. */
export function saveComposerText(): void {
  persistCurrentComposerDraft().catch(() => undefined);
}

/** Saves the composer, which belongs to no chat from now on. */
export function closeDraft(): void {
  const current = session();
  if (current.open) current.open.left = current.open.composer.read();
  saveComposerText();
  current.open = undefined;
}

/** Call it after each change of the composer. */
export function composerChanged(): void {
  const current = session();
  clearTimeout(current.pause);
  current.pause = setTimeout(saveComposerText, TYPING_PAUSE_MS);
}
