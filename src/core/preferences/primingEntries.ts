import { asText, recordsIn } from '@/core/values/narrow';

/** An example exchange that the portal puts in front of every new conversation. */
export type PrimingEntry = { id: string; enabled: boolean; userInput: string; assistantResponse: string };
export const PRIMING_TEXT_FIELDS = ['userInput', 'assistantResponse'] as const;
export type PrimingTexts = Pick<PrimingEntry, (typeof PRIMING_TEXT_FIELDS)[number]>;

/** An open editor, and what it was opened with. */
export type PrimingEdit = { texts: PrimingTexts; before: PrimingTexts; enabled: boolean };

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

export function haveSameTexts(one: PrimingTexts, other: PrimingTexts): boolean {
  return PRIMING_TEXT_FIELDS.every((field) => one[field] === other[field]);
}

/** Where another device has changed the entry's texts meanwhile, those stay, and the edit becomes an entry of its own. */
export function savePrimingEdit(
  entries: PrimingEntry[],
  id: string,
  { texts, before, enabled }: PrimingEdit,
  otherId: string,
): PrimingEntry[] {
  const stored = entries.find((entry) => entry.id === id);
  if (stored && (haveSameTexts(stored, before) || haveSameTexts(stored, texts))) {
    return updatePrimingEntry(entries, id, texts);
  }
  // What was switched off stays off, also as a copy.
  return [...entries, { id: stored ? otherId : id, enabled: stored?.enabled ?? enabled, ...texts }];
}

export function isPrimingEntrySavable({ userInput, assistantResponse }: PrimingTexts): boolean {
  return (userInput + assistantResponse).trim() !== '';
}
