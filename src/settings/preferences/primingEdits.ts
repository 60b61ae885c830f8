import type { PrimingTexts } from '@/core/preferences/primingEntries';
import { asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createKeptForms } from '@/state/kept/createKeptForms';

const readTexts = ({ userInput, assistantResponse }: UnknownRecord = {}): PrimingTexts => ({
  userInput: asText(userInput) ?? '',
  assistantResponse: asText(assistantResponse) ?? '',
});

/** The open editors by entry id, until Save or Cancel. `before` holds the texts that an editor was opened with. */
export const primingEdits = createKeptForms<{ texts: PrimingTexts; before: PrimingTexts }>({
  prefix: deviceKeyPrefixes.primingEdit,
  read: ({ texts, before }) => ({ texts: readTexts(asRecord(texts)), before: readTexts(asRecord(before)) }),
  isWorthKeeping: ({ texts, before }) =>
    texts.userInput !== before.userInput || texts.assistantResponse !== before.assistantResponse,
});
