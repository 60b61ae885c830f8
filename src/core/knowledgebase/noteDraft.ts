/*
 * The editor's state for one note. Each field remembers the text it was last set from: while it still holds that text
 * it follows the server, and once it differs it is the user's and no read replaces it.
 */
import type { KnowledgebaseEntry } from './knowledgebaseEntry';

export type NoteField = 'title' | 'summary' | 'contentMarkdown';
export type NoteTexts = Record<NoteField, string>;
export type NoteStatus = { kind: 'success' | 'error'; text: string };

export type NoteDraft = {
  texts: NoteTexts;
  setFrom: NoteTexts;
  /** The record that the draft has caught up with. */
  seen?: KnowledgebaseEntry;
  isSaving: boolean;
  status?: NoteStatus;
};

const FIELDS: readonly NoteField[] = ['title', 'summary', 'contentMarkdown'];

function mapFields(textOf: (field: NoteField) => string): NoteTexts {
  return { title: textOf('title'), summary: textOf('summary'), contentMarkdown: textOf('contentMarkdown') };
}

const NO_TEXTS = mapFields(() => '');

export const EMPTY_DRAFT: NoteDraft = { texts: NO_TEXTS, setFrom: NO_TEXTS, isSaving: false };

const isEdited = (draft: NoteDraft, field: NoteField) => draft.texts[field] !== draft.setFrom[field];

export function hasUnsavedEdits(draft: NoteDraft): boolean {
  return FIELDS.some((field) => isEdited(draft, field));
}

/** Sets every untouched field from the entry. */
export function rebaseDraft(draft: NoteDraft, entry: KnowledgebaseEntry): NoteDraft {
  const keepEdited = (held: NoteTexts) =>
    mapFields((field) => (isEdited(draft, field) ? held[field] : (entry[field] ?? '')));
  return { ...draft, texts: keepEdited(draft.texts), setFrom: keepEdited(draft.setFrom), seen: entry };
}

function isSameVersion(a: KnowledgebaseEntry, b: KnowledgebaseEntry): boolean {
  return a.updatedAt === b.updatedAt && FIELDS.every((field) => a[field] === b[field]);
}

/**
 * Catches up with the listed record, and clears a failure if that record has changed. An unchanged record does
 * nothing: right after a save the list still holds the old texts.
 */
export function followEntry(draft: NoteDraft, entry: KnowledgebaseEntry | undefined): NoteDraft {
  if (!entry || (draft.seen && isSameVersion(draft.seen, entry))) return draft;
  return { ...rebaseDraft(draft, entry), status: draft.status?.kind === 'success' ? draft.status : undefined };
}

export function textTyped(draft: NoteDraft, field: NoteField, text: string): NoteDraft {
  return { ...draft, texts: { ...draft.texts, [field]: text } };
}

export function saveStarted(draft: NoteDraft): NoteDraft {
  return { ...draft, isSaving: true, status: undefined };
}

export function saveSucceeded(draft: NoteDraft, sent: NoteTexts, text: string): NoteDraft {
  return { ...draft, setFrom: sent, isSaving: false, status: { kind: 'success', text } };
}

export function confirmationEnded(draft: NoteDraft): NoteDraft {
  return { ...draft, status: undefined };
}

export function saveFailed(draft: NoteDraft, text: string): NoteDraft {
  return { ...draft, isSaving: false, status: { kind: 'error', text } };
}
