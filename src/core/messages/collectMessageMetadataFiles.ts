import { asRecord, asText, isRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import type { ChatMessage } from './types';

export type MessageFileCollection = {
  fileContents: UnknownRecord[];
  files: UnknownRecord[];
  singleFile: UnknownRecord | undefined;
  totalCount: number;
  hasFiles: boolean;
};

const normalizeFilename = (name: unknown) => asText(name)?.trim().toLowerCase() ?? '';

/** A message may name one file in up to three fields. It is listed once, by preference with its extracted content. */
export function collectMessageMetadataFiles(message: ChatMessage): MessageFileCollection {
  const fileContents = recordsIn(message.fileContents);
  const knownNames = new Set(fileContents.map(({ metadata }) => normalizeFilename(asRecord(metadata)?.source)));

  function isNew({ filename }: UnknownRecord): boolean {
    const name = normalizeFilename(filename);
    if (name && knownNames.has(name)) return false;
    knownNames.add(name);
    return true;
  }

  const files = recordsIn(message.files).filter(isNew);
  const singleFile = isRecord(message.file) && isNew(message.file) ? message.file : undefined;
  const totalCount = fileContents.length + files.length + (singleFile ? 1 : 0);
  return { fileContents, files, singleFile, totalCount, hasFiles: totalCount > 0 };
}
