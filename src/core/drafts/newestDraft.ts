/*
 * Which text of a chat is the newest.
 *
 * The device keeps the content of each chat's composer. That of the new chat and of a parked draft is also stored on
 * the portal, where another device may change it. The device therefore remembers which of the portal's versions its
 * content includes. No clock decides: `updated_at` only tells one version from another.
 */
import type { Conversation } from '@/core/conversations/types';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText } from '@/core/values/narrow';
import { isParkedDraftConversation } from './conversationDraftState';
import { deriveDraftTitle } from './deriveDraftTitle';
import { withChange } from './draftChanges';
import { composerHasDraftContent, draftFingerprint } from './draftContent';
import { fileContentsFromDraftPayload } from './draftFiles';
import type { ComposerDraftInput } from './types';

export type DeviceDraft = ComposerDraftInput & {
  /** The `updated_at` of the portal's versions that went into this content, or were made of it. */
  versions: string[];
  /** A fingerprint of what the portal held when it was last heard of. */
  parked?: string;
  /** The conversation that the new chat's draft is parked in. Any other chat's draft is parked in that chat. */
  parkedIn?: string;
  /** Set once a message was sent into the draft's conversation: the title that it gets when it stops being a draft. */
  sentAs?: string;
};

export const EMPTY_DRAFT: DeviceDraft = { text: '', mentions: [], fileContents: [], versions: [] };

/** A write that got no answer may still arrive, so more than the last version has to be known. */
const KNOWN_VERSIONS = 20;

export function withVersion(draft: DeviceDraft, version: string): DeviceDraft {
  return draft.versions.includes(version)
    ? draft
    : { ...draft, versions: [...draft.versions, version].slice(-KNOWN_VERSIONS) };
}

/** Whether the conversation was created for this draft. This finds it when the answer with its id got lost. */
export function isCreatedWith({ versions }: DeviceDraft, row: Conversation): boolean {
  return isParkedDraftConversation(row) && versions.includes(row.creation_timestamp);
}

/** Another client may store a draft without a time. Its text then tells the version. */
export function versionOf(payload: unknown): string {
  const { updated_at: updatedAt, prompt_text: text } = asRecord(payload) ?? {};
  return asText(updatedAt) || asText(text) || '';
}

function contentOf(payload: unknown): ComposerDraftInput {
  const { prompt_text: promptText, mentions, pending_uploads: pendingUploads } = asRecord(payload) ?? {};
  return {
    ...mentionStateFromDraft({ promptText, mentions }),
    fileContents: fileContentsFromDraftPayload(payload),
    pendingUploadFileNames: asList(pendingUploads).flatMap((upload) => asText(asRecord(upload)?.file_name) ?? []),
  };
}

/** What the device keeps of a draft that it no longer shares with the portal. */
export function unparked(draft: DeviceDraft): DeviceDraft {
  return { ...draft, versions: [], parked: undefined, parkedIn: undefined, sentAs: undefined };
}

/** An emptied draft is in use until the portal has heard of it. */
export function isInUse(draft: DeviceDraft): boolean {
  return draft.versions.length > 0 || composerHasDraftContent(draft);
}

/** Whether the portal has yet to hear of the draft's content, or of its end. */
export function needsParking(draft: DeviceDraft): boolean {
  return draft.sentAs !== undefined || (isInUse(draft) && draft.parked !== draftFingerprint(draft));
}

/** A message went into the conversation, but the write that ends the draft state has failed, here or elsewhere. */
function draftLeftBehind(draft: DeviceDraft, stored: Conversation, question: ChatMessage): DeviceDraft {
  const version = versionOf(stored.draft);
  const content = contentOf(stored.draft);
  const wasSent = stored.messages.some((message) => message.content.includes(content.text));
  return {
    ...withVersion(draft, version),
    ...(!wasSent && !draft.versions.includes(version) && withChange(content, { from: EMPTY_DRAFT, to: draft })),
    parked: undefined,
    sentAs: deriveDraftTitle(question.content),
  };
}

/** The device's draft after a read of its conversation, which is undefined when that has been deleted. */
export function newestDraft(draft: DeviceDraft, stored: Conversation | undefined): DeviceDraft {
  // A single read may be wrong, so the composer keeps its text. The text isn't parked again until it changes, since
  // nobody who deletes a draft wants it back.
  if (!stored) return { ...draft, versions: [], parkedIn: undefined, sentAs: undefined };

  const isUnchanged = draft.parked === draftFingerprint(draft);
  if (!isParkedDraftConversation(stored)) {
    const [question] = stored.messages;
    const isMarkedAsDraft = stored.metadata?.is_draft === true || Boolean(stored.draft);
    const unsent = isUnchanged ? { ...EMPTY_DRAFT, versions: draft.versions } : draft;
    return question && isMarkedAsDraft ? draftLeftBehind(unsent, stored, question) : unparked(unsent);
  }

  const version = versionOf(stored.draft);
  const content = contentOf(stored.draft);
  const newest = () => (isUnchanged ? content : withChange(content, { from: EMPTY_DRAFT, to: draft }));
  return {
    ...withVersion(draft, version),
    ...(!draft.versions.includes(version) && newest()),
    parked: draftFingerprint(content),
  };
}
