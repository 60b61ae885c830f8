/*
 * The open chat's composer and its copy on the device.
 *
 * The composer is saved while somebody types, and when the chat or the app is left. A save repeats on the device what
 * has changed in this composer since the last one, and then shows the result. So whatever was written there meanwhile
 * stays: by another browser tab, or by a draft that was still loading.
 */
import { perSession } from '@/api/session/sessionSignal';
import { withChange, withEditAsText } from '@/core/drafts/draftChanges';
import { draftFingerprint } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT, type DeviceDraft } from '@/core/drafts/newestDraft';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { missedFailureReporter } from '@/ui/missedFailures';
import { draftMoves, isDraftWritten, withDrafts } from './composerDrafts';

const SAVE_PAUSE_MS = 300;

/** The composer, as the chat screen hands it in. */
export type Composer = { read: () => ComposerDraftInput; fill: (content: ComposerDraftInput) => void };

type OpenDraft = {
  key: string;
  composer: Composer;
  /** The part of the device's draft that this composer holds. */
  saved: ComposerDraftInput;
};

const session = perSession<{ open?: OpenDraft; pause?: ReturnType<typeof setTimeout> }>(() => ({}));

const isSame = (one: ComposerDraftInput, other: ComposerDraftInput) =>
  one.text === other.text && one.edit?.text === other.edit?.text && draftFingerprint(one) === draftFingerprint(other);

export function warnOfUnsavedText(error: unknown): void {
  logWarning('ChatScreen', 'failed to save the composer text', error);
}

/**
 * Saves the chat's composer, if it is open, changes the chat's draft on the device, and shows it. Returns the new draft,
 * which stays in memory if the device can't store it. Rejects only when the device can't read the draft.
 */
export function updateDraft(id: string, change = (draft: DeviceDraft) => draft): Promise<DeviceDraft> {
  const { open: current } = session();
  const open = current?.key === id ? current : undefined;
  const report = missedFailureReporter();

  return withDrafts(async ({ read, write }) => {
    const stored = await read(id);
    const typed = open?.composer.read();
    const hasChanged = open && typed && !isSame(open.saved, typed);
    const draft = hasChanged ? withChange(stored, { from: open.saved, to: typed }) : stored;
    const next = change(draft);
    if (open && typed) {
      // An upload that ended with a reload is named in the draft only.
      open.saved = { ...next, pendingUploadFileNames: typed.pendingUploadFileNames };
      if (!isSame(typed, open.saved)) open.composer.fill(next);
    }
    const wasWritten = isDraftWritten(id);
    if (JSON.stringify(next) !== JSON.stringify(stored) || !wasWritten) {
      await write(id, next).catch((error: unknown) => {
        warnOfUnsavedText(error);
        // The first failure is reported, not that of each further letter.
        if (!wasWritten) return;
        report({ what: translate('common.frame.cannotKeep'), why: translate('common.frame.cannotKeepHelp') });
      });
    }
    return next;
  });
}

/** The composer belongs to this chat from now on. Resolves when it shows the chat's draft. */
export async function openDraft(key: string, composer: Composer): Promise<void> {
  session().open = { key, composer, saved: EMPTY_DRAFT };
  await updateDraft(key).catch(warnOfUnsavedText);
}

/** Another browser tab may have changed the draft, or sent it. With unsaved typing here, the next save takes it in. */
export async function followOtherTabs(): Promise<void> {
  const { open } = session();
  if (open && isSame(open.saved, open.composer.read())) await updateDraft(open.key).catch(warnOfUnsavedText);
}

/** Rejects when the device can't store the text, which then stays in memory and is due for the next save. */
export async function persistCurrentComposerDraft(): Promise<void> {
  const { open } = session();
  // A device whose storage is blocked must not hold up a user who has typed nothing.
  if (!open || (isSame(open.saved, open.composer.read()) && isDraftWritten(open.key))) return;
  const isKept = await updateDraft(open.key).then(
    () => isDraftWritten(open.key),
    () => false,
  );
  if (!isKept) throw new Error(translate('common.chat.composer.textNotKept'));
}

/** The same save for a caller that can't wait for it. */
export function saveComposerText(): void {
  persistCurrentComposerDraft().catch(() => undefined);
}

/** Saves the composer, which belongs to no chat from now on. */
export function closeDraft(): void {
  const { open } = session();
  if (!open) return;
  // The draft may still be loading, and an empty composer must not pass for a deleted text.
  let left = open.composer.read();
  open.composer = { read: () => left, fill: (content) => void (left = content) };
  saveComposerText();
  session().open = undefined;
}

/**
 * A chat's draft goes to another chat, in front of what that one holds, and an open composer follows. With `fits`, it
 * goes only if that accepts the two drafts. Returns whether it went. Never fails.
 */
export async function moveDraft(
  { from, to }: { from: string; to: string },
  fits: (draft: DeviceDraft, target: DeviceDraft) => boolean = () => true,
): Promise<boolean> {
  const hasMoved = await withDrafts(async ({ read, write }) => {
    const [draft, target] = [withEditAsText(await read(from)), await read(to)];
    if (!fits(draft, target)) return false;
    // If the app ends between these writes, the draft still is where it was.
    await write(to, {
      ...withChange(draft, { from: EMPTY_DRAFT, to: target }),
      pendingUploadFileNames: [...(target.pendingUploadFileNames ?? []), ...(draft.pendingUploadFileNames ?? [])],
      versions: [...target.versions, ...draft.versions],
      parked: target.parked ?? draft.parked,
      parkedIn: target.parkedIn,
      sentAs: target.sentAs,
    });
    await write(from, EMPTY_DRAFT);
    draftMoves.emit({ from, to });
    return true;
  }).catch(warnOfUnsavedText);
  const { open } = session();
  if (hasMoved && open) await updateDraft(open.key).catch(warnOfUnsavedText);
  return hasMoved === true;
}

/** The new chat has got a conversation. Whatever its composer holds goes with it. */
export function moveOpenDraft(conversationId: string): void {
  const { open } = session();
  if (!open) return;
  const { key, composer } = open;
  closeDraft();
  session().open = { key: conversationId, composer, saved: EMPTY_DRAFT };
  draftMoves.emit({ from: key, to: conversationId });
  withDrafts(async ({ read, write }) => {
    await write(key, withChange(await read(key), { from: open.saved, to: EMPTY_DRAFT }));
  }).catch(warnOfUnsavedText);
}

/** Call it after each change of the composer. It saves at once, and while somebody types every 300 ms. */
export function composerChanged(): void {
  const current = session();
  if (current.pause) return;
  current.pause = setTimeout(() => {
    current.pause = undefined;
    saveComposerText();
  }, SAVE_PAUSE_MS);
  saveComposerText();
}
