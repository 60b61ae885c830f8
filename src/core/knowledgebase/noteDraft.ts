/*
 * The editor's state for one note. Each field remembers the text it was last set from: while it still holds that text
 * it follows the portal, and once it differs it is an edit, which no read replaces.
 */
import type { KnowledgebaseEntry } from './knowledgebaseEntry';

export type NoteField = 'title' | 'summary' | 'contentMarkdown';
export type NoteTexts = Record<NoteField, string>;
export type NoteEdits = Partial<NoteTexts>;
export type NoteStatus = { kind: 'success' | 'error'; text: string };

export type NoteDraft = {
  texts: NoteTexts;
  setFrom: NoteTexts;
  isSaving: boolean;
  status?: NoteStatus;
  /** The edits that the last save has sent. They may be stored although that save failed. */
  sent?: NoteEdits;
  /** The version from elsewhere that the last save has found and told of. The next save may replace it, and no other. */
  found?: NoteTexts;
  /** The draft that the user has just given up, and can still bring back. */
  discarded?: NoteDraft;
};

const FIELDS: readonly NoteField[] = ['title', 'summary', 'contentMarkdown'];

function mapFields(textOf: (field: NoteField) => string): NoteTexts {
  return { title: textOf('title'), summary: textOf('summary'), contentMarkdown: textOf('contentMarkdown') };
}

const NO_TEXTS = mapFields(() => '');

export const EMPTY_DRAFT: NoteDraft = { texts: NO_TEXTS, setFrom: NO_TEXTS, isSaving: false };

const textsOf = (entry: KnowledgebaseEntry) => mapFields((field) => entry[field] ?? '');
const isEdited = ({ texts, setFrom }: NoteDraft, field: NoteField) => texts[field] !== setFrom[field];

export function hasUnsavedEdits(draft: NoteDraft): boolean {
  return FIELDS.some((field) => isEdited(draft, field));
}

export function editsOf(draft: NoteDraft): NoteEdits {
  return Object.fromEntries(
    FIELDS.filter((field) => isEdited(draft, field)).map((field) => [field, draft.texts[field]]),
  );
}

/** Sets every field from the entry, but for the edits. One that is stored by now is an edit no more. */
export function followEntry(draft: NoteDraft, entry: KnowledgebaseEntry | undefined): NoteDraft {
  if (!entry) return draft;
  const stored = textsOf(entry);
  const keepEdits = (held: NoteTexts) =>
    mapFields((field) => (isEdited(draft, field) && draft.texts[field] !== stored[field] ? held : stored)[field]);
  const next = { ...draft, texts: keepEdits(draft.texts), setFrom: keepEdits(draft.setFrom) };
  // The failed save has arrived after all.
  return hasUnsavedEdits(draft) && !hasUnsavedEdits(next) ? { ...next, status: undefined } : next;
}

/** Whether a save would replace a text that the user has never seen. */
export function isChangedElsewhere(draft: NoteDraft, entry: KnowledgebaseEntry): boolean {
  const stored = textsOf(entry);
  const known = [draft.texts, draft.setFrom, draft.sent, draft.found];
  return FIELDS.some((field) => isEdited(draft, field) && !known.some((texts) => texts?.[field] === stored[field]));
}

export function textTyped(draft: NoteDraft, field: NoteField, text: string): NoteDraft {
  return { ...draft, texts: { ...draft.texts, [field]: text }, discarded: undefined };
}

export function saveStarted(draft: NoteDraft): NoteDraft {
  return { ...draft, isSaving: true, status: undefined, discarded: undefined };
}

export function saveSent(draft: NoteDraft, sent: NoteEdits): NoteDraft {
  return { ...draft, sent };
}

/** What was typed during the save is the next edit. */
export function saveSucceeded({ texts, setFrom, sent }: NoteDraft, text: string): NoteDraft {
  return { texts, setFrom: { ...setFrom, ...sent }, isSaving: false, status: { kind: 'success', text } };
}

export function confirmationEnded(draft: NoteDraft): NoteDraft {
  return { ...draft, status: undefined };
}

export function saveFailed(draft: NoteDraft, text: string): NoteDraft {
  return { ...draft, isSaving: false, status: { kind: 'error', text } };
}

/** The note can't be saved any more, which the editor tells from the note itself. */
export function saveRuledOut(draft: NoteDraft): NoteDraft {
  return { ...draft, isSaving: false };
}

export function foundChangedElsewhere(draft: NoteDraft, entry: KnowledgebaseEntry, text: string): NoteDraft {
  return { ...saveFailed(draft, text), found: textsOf(entry) };
}

/** Goes back to the stored texts, or to nothing when the note is gone. */
export function editsDiscarded(draft: NoteDraft, entry: KnowledgebaseEntry | undefined): NoteDraft {
  return { ...followEntry(EMPTY_DRAFT, entry), discarded: draft };
}

/** Only edits outlast the editor, and a save that is under way. */
export function noteLeft(draft: NoteDraft): NoteDraft {
  return draft.isSaving || hasUnsavedEdits(draft) ? draft : EMPTY_DRAFT;
}

/** A draft at rest says no more than the listed entry. */
export function isAtRest(draft: NoteDraft): boolean {
  return !draft.isSaving && !draft.status && !draft.discarded && !hasUnsavedEdits(draft);
}
