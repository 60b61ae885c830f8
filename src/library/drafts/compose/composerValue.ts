/** Which text wins when the composer and the state that owns it disagree. */
import type { MentionInputValue } from '@/core/mentions/types';

export const COMPOSER_ACTIVE_EDIT_MS = 2500;

export type MaybeText = string | null | undefined;
type ContentSyncAction = 'noop' | 'push_local_to_parent' | 'pull_parent_to_local';
type EditActivity = { composerDomFocused?: boolean; lastEditAtMs?: number | null };

export const isBlank = (text: MaybeText): boolean => !text?.trim();

export function hasActiveComposerText(text?: MaybeText, mentionPlainText?: MaybeText): boolean {
  return !isBlank(text) || !isBlank(mentionPlainText);
}

/** `content` is the owner's text and `mentionPlainText` the composer's. */
export function resolveContentSyncAction(input: {
  content?: MaybeText;
  mentionPlainText?: MaybeText;
  composerFocused?: boolean;
}): ContentSyncAction {
  const owned = input.content ?? '';
  const local = input.mentionPlainText ?? '';
  if (isBlank(owned) && !isBlank(local)) return 'push_local_to_parent';
  // The two agree, or the owner only lags behind the typing.
  if (local.startsWith(owned)) return 'noop';
  if (!input.composerFocused) return 'pull_parent_to_local';
  return isBlank(local) ? 'noop' : 'push_local_to_parent';
}

export function isComposerRecentlyEdited(lastEditAtMs: number | null | undefined, now = Date.now()): boolean {
  return typeof lastEditAtMs === 'number' && now - lastEditAtMs < COMPOSER_ACTIVE_EDIT_MS;
}

export function isComposerActivelyEditing(input: EditActivity & { now?: number }): boolean {
  return Boolean(input.composerDomFocused) || isComposerRecentlyEdited(input.lastEditAtMs, input.now);
}

/** A text that is being edited stands. Otherwise the longer one does. */
export function shouldBlockComposerValueOverwrite(
  input: EditActivity & { force?: boolean; livePlainText?: MaybeText; incomingPlainText?: MaybeText },
): boolean {
  const live = input.livePlainText ?? '';
  const incoming = input.incomingPlainText ?? '';
  if (input.force || live === incoming) return false;
  if (isComposerActivelyEditing(input)) return !isBlank(live) || isBlank(incoming);
  return live.length > incoming.length;
}

export function resolveLiveComposerPlainText(
  value: MentionInputValue | null | undefined,
  fallback?: MaybeText,
): string {
  return value?.plainText ?? fallback ?? '';
}
