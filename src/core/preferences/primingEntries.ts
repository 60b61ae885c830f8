import { asText, recordsIn } from '@/core/values/narrow';

/** An example exchange that the portal puts in front of every new conversation. */
export type PrimingEntry = { id: string; enabled: boolean; userInput: string; assistantResponse: string };
export const PRIMING_TEXT_FIELDS = ['userInput', 'assistantResponse'] as const;
type TextField = (typeof PRIMING_TEXT_FIELDS)[number];
export type PrimingTexts = Pick<PrimingEntry, TextField>;

/** An open editor. */
export type PrimingEdit = {
  texts: PrimingTexts;
  /** What the editor was opened with. */
  before: PrimingTexts;
  /** What the last save has sent. It may be stored although that save failed. */
  sent?: PrimingTexts;
  /** The texts from elsewhere that a save has found and told of. The next save may replace these, and no others. */
  found?: Partial<PrimingTexts>;
};

/** @public Reserved for a default entry, which no screen creates. */
export const DEFAULT_PRIMING_ID = 'default-priming-entry-0000-000000000000';

export function normalizePrimingEntries(value: unknown): PrimingEntry[] {
  return recordsIn(value)
    .map((stored) => ({
      id: asText(stored.id) ?? '',
      enabled: stored.enabled !== false,
      userInput: asText(stored.userInput) ?? '',
      assistantResponse: asText(stored.assistantResponse) ?? '',
    }))
    .filter(({ id }) => id !== '');
}

export function createPrimingEntry(id: string): PrimingEntry {
  return { id, enabled: true, userInput: '', assistantResponse: '' };
}

export function updatePrimingEntry(entries: readonly PrimingEntry[], id: string, changes: Partial<PrimingEntry>) {
  return entries.map((entry) => (entry.id === id ? { ...entry, ...changes } : entry));
}

export function togglePrimingEntry(entries: readonly PrimingEntry[], id: string): PrimingEntry[] {
  return entries.map((entry) => (entry.id === id ? { ...entry, enabled: !entry.enabled } : entry));
}

export function removePrimingEntry(entries: readonly PrimingEntry[], id: string): PrimingEntry[] {
  return entries.filter((entry) => entry.id !== id);
}

/** Sets what the user chose, also when another device has flipped the entry meanwhile. */
export function setPrimingEntryEnabled(entries: PrimingEntry[], id: string, enabled: boolean): PrimingEntry[] {
  return entries.find((entry) => entry.id === id)?.enabled === enabled ? entries : togglePrimingEntry(entries, id);
}

/** The versions of a text that may be stored as far as the user knows. */
const knownVersions = ({ before, sent, found }: PrimingEdit, field: TextField): string[] =>
  [before, sent, found].flatMap((texts) => texts?.[field] ?? []);

/** A text that was changed back to what it was counts too while another version may be stored. */
function editedFields(edit: PrimingEdit): TextField[] {
  return PRIMING_TEXT_FIELDS.filter((field) => knownVersions(edit, field).some((text) => text !== edit.texts[field]));
}

function pickTexts(texts: PrimingTexts, fields: TextField[]): Partial<PrimingTexts> {
  return Object.fromEntries(fields.map((field) => [field, texts[field]]));
}

/** The stored texts that a save would replace although the user has never seen them. */
export function findUnseenTexts(entries: PrimingEntry[], id: string, edit: PrimingEdit): Partial<PrimingTexts> {
  const stored = entries.find((entry) => entry.id === id);
  if (!stored) return {};
  const isSeen = (field: TextField) => [edit.texts[field], ...knownVersions(edit, field)].includes(stored[field]);
  const unseen = editedFields(edit).filter((field) => !isSeen(field));
  return pickTexts(stored, unseen);
}

/** Stores the edited texts alone. An entry that was deleted elsewhere meanwhile comes back with both. */
export function savePrimingTexts(entries: PrimingEntry[], id: string, edit: PrimingEdit): PrimingEntry[] {
  if (!entries.some((entry) => entry.id === id)) return [...entries, { ...createPrimingEntry(id), ...edit.texts }];
  return updatePrimingEntry(entries, id, pickTexts(edit.texts, editedFields(edit)));
}

export function isPrimingEntrySavable({ userInput, assistantResponse }: PrimingTexts): boolean {
  return (userInput + assistantResponse).trim() !== '';
}
