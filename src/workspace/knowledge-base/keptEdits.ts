import type { NoteDraft, NoteTexts } from '@/core/knowledgebase/noteDraft';
import { asRecord, asText } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createKeptRecords } from '@/state/kept/keptRecords';

type KeptEdits = Pick<NoteDraft, 'texts' | 'setFrom'> & { entryId: string };

function readTexts(value: unknown): NoteTexts {
  const { title, summary, contentMarkdown } = asRecord(value) ?? {};
  return { title: asText(title) ?? '', summary: asText(summary) ?? '', contentMarkdown: asText(contentMarkdown) ?? '' };
}

/** The device's copy of each note with unsaved edits, by entry id. It goes once the edits are saved or given up. */
export const keptEdits = createKeptRecords<KeptEdits>(deviceKeyPrefixes.noteEdits, ({ entryId, texts, setFrom }) =>
  typeof entryId === 'string' ? { entryId, texts: readTexts(texts), setFrom: readTexts(setFrom) } : undefined,
);
