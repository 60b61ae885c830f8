import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import {
  findUnseenTexts,
  type PrimingEdit,
  type PrimingEntry,
  type PrimingTexts,
  savePrimingTexts,
} from '@/core/preferences/primingEntries';
import { asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createKeptForms } from '@/state/kept/createKeptForms';

const readTexts = ({ userInput, assistantResponse }: UnknownRecord = {}): PrimingTexts => ({
  userInput: asText(userInput) ?? '',
  assistantResponse: asText(assistantResponse) ?? '',
});

/** The open editors by entry id, until Save or Cancel. After a reload, a save asks again before it replaces a text. */
export const primingEdits = createKeptForms<PrimingEdit>({
  prefix: deviceKeyPrefixes.primingEdit,
  read: ({ texts, before }) => ({ texts: readTexts(asRecord(texts)), before: readTexts(asRecord(before)) }),
  isWorthKeeping: ({ texts, before }) =>
    texts.userInput !== before.userInput || texts.assistantResponse !== before.assistantResponse,
});

/**
 * Returns the list to save for the one just read. Where that would replace an unseen text from elsewhere, it throws what
 * to tell the user instead, and the editor shows that text.
 */
export function applyPrimingEdit(entries: PrimingEntry[], id: string, edit: PrimingEdit): PrimingEntry[] {
  const unseen = findUnseenTexts(entries, id, edit);
  if (Object.keys(unseen).length === 0) return savePrimingTexts(entries, id, edit);

  const open = primingEdits.get(id);
  if (open) primingEdits.change(id, { ...open, found: { ...open.found, ...unseen } });
  // Whoever cancels now gets to see that version.
  void queryClient.invalidateQueries({ queryKey: queryKeys.settings });
  throw new Error(translate('common.mobileSettings.priming.changedElsewhere'));
}
