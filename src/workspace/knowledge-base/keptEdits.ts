/*
 * The device's copy of each note with unsaved edits, one record per note. It goes once the edits are saved or given up.
 * Like the composer's texts the records outlast a sign-out, and go when another account signs in.
 */
import { createSerialQueue } from '@/api/serialQueue';
import type { NoteDraft, NoteTexts } from '@/core/knowledgebase/noteDraft';
import { asRecord, asText, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';

type KeptEdits = Pick<NoteDraft, 'texts' | 'setFrom'> & { entryId: string };

const PREFIX = deviceKeyPrefixes.noteEdits;
const queue = createSerialQueue();

const keyOf = (entryId: string) => `${PREFIX}${entryId}` as const;

/** Rejects when the device can't store them. */
export function keepEdits({ entryId, texts, setFrom }: KeptEdits): Promise<void> {
  const record = JSON.stringify({ entryId, texts, setFrom });
  return queue.run(PREFIX, () => keyValueStore.set(keyOf(entryId), record));
}

export function dropKeptEdits(entryId: string): Promise<void> {
  return queue.run(PREFIX, () => keyValueStore.remove(keyOf(entryId)));
}

function readTexts(value: unknown): NoteTexts {
  const { title, summary, contentMarkdown } = asRecord(value) ?? {};
  return { title: asText(title) ?? '', summary: asText(summary) ?? '', contentMarkdown: asText(contentMarkdown) ?? '' };
}

/** Never fails. */
export async function loadKeptEdits(): Promise<KeptEdits[]> {
  try {
    const records = await queue.run(PREFIX, () => keyValueStore.valuesStartingWith(PREFIX));
    return records
      .map((record) => parseJson(record))
      .filter(isRecord)
      .flatMap(({ entryId, texts, setFrom }) =>
        typeof entryId === 'string' ? [{ entryId, texts: readTexts(texts), setFrom: readTexts(setFrom) }] : [],
      );
  } catch (error) {
    logWarning('keptEdits', "failed to read the notes' unsaved edits", error);
    return [];
  }
}
