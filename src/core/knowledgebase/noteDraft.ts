/*
 * The editor's state for one note. Each field remembers the text it was last set from: while it still holds that text
 * it follows the portal, and once it differs it is an edit, which no read replaces.
 */
import type { KnowledgebaseEntry } from './knowledgebaseEntry';

export type NoteField = 'title' | 'summary' | 'contentMarkdown';
export type NoteTexts = Record<NoteField, string>;

export type NoteDraft = {
  texts: NoteTexts;
  setFrom: NoteTexts;
  /**
   * Further versions that the next save may replace: those that saves have sent, since a failed save may have been
   * stored, and those from elsewhere that the user has been told of.
   */
  known?: readonly NoteTexts[];
  /** The draft that the user has given up, and can bring back as long as nothing else is typed. */
  discarded?: NoteDraft;
};

const FIELDS: readonly NoteField[] = ['title', 'summary', 'contentMarkdown'];

function mapFields(textOf: (field: NoteField) => string): NoteTexts {
  return { title: textOf('title'), summary: textOf('summary'), contentMarkdown: textOf('contentMarkdown') };
}

const NO_TEXTS = mapFields(() => '');

export const EMPTY_DRAFT: NoteDraft = { texts: NO_TEXTS, setFrom: NO_TEXTS };

export const textsOf = (entry: KnowledgebaseEntry) => mapFields((field) => entry[field] ?? '');
const isEdited = ({ texts, setFrom }: NoteDraft, field: NoteField) => texts[field] !== setFrom[field];

export function hasUnsavedEdits(draft: NoteDraft): boolean {
  return FIELDS.some((field) => isEdited(draft, field));
}

/** Sets every field from the entry, except for edits that aren't stored yet. */
export function followEntry(draft: NoteDraft, entry: KnowledgebaseEntry | undefined): NoteDraft {
  if (!entry) return draft;
  const stored = textsOf(entry);
  const keepEdits = (held: NoteTexts) =>
    mapFields((field) => (isEdited(draft, field) && draft.texts[field] !== stored[field] ? held : stored)[field]);
  return { ...draft, texts: keepEdits(draft.texts), setFrom: keepEdits(draft.setFrom) };
}

/** Whether a save would replace a text that the user has never seen. */
export function isChangedElsewhere(draft: NoteDraft, entry: KnowledgebaseEntry): boolean {
  const stored = textsOf(entry);
  const known = [draft.texts, draft.setFrom, ...(draft.known ?? [])];
  return FIELDS.some((field) => isEdited(draft, field) && !known.some((texts) => texts[field] === stored[field]));
}

export function textTyped(draft: NoteDraft, field: NoteField, text: string): NoteDraft {
  return { ...draft, texts: { ...draft.texts, [field]: text } };
}

export function versionKnown(draft: NoteDraft, version: NoteTexts): NoteDraft {
  return { ...draft, known: [...(draft.known ?? []), version] };
}

/** What was typed since the draft was sent is the next edit. */
export function saveSucceeded({ texts, setFrom }: NoteDraft, sent: NoteDraft): NoteDraft {
  return { texts, setFrom: mapFields((field) => (isEdited(sent, field) ? sent.texts : setFrom)[field]) };
}

/** Goes back to the stored texts, or to nothing when the note is gone. */
export function editsDiscarded(draft: NoteDraft, entry: KnowledgebaseEntry | undefined): NoteDraft {
  return { ...followEntry(EMPTY_DRAFT, entry), discarded: draft };
}

/** A draft at rest says no more than the listed entry. */
export function isAtRest(draft: NoteDraft): boolean {
  return !draft.discarded && !hasUnsavedEdits(draft);
}
