import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { haveSameTexts, type PrimingEdit, type PrimingTexts } from '@/core/preferences/primingEntries';
import { asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createPersistedForms } from '@/state/forms/createPersistedForms';

const readTexts = ({ userInput, assistantResponse }: UnknownRecord = {}): PrimingTexts => ({
  userInput: asText(userInput) ?? '',
  assistantResponse: asText(assistantResponse) ?? '',
});

/** The open editors by entry id, until Save or Cancel. */
export const primingEdits = createPersistedForms<PrimingEdit>({
  prefix: deviceKeyPrefixes.primingEdit,
  read: ({ texts, before, enabled }) => ({
    texts: readTexts(asRecord(texts)),
    before: readTexts(asRecord(before)),
    enabled: enabled !== false,
  }),
  isWorthKeeping: ({ texts, before }) => !haveSameTexts(texts, before),
  readStored: () => queryClient.invalidateQueries({ queryKey: queryKeys.settings }),
});
