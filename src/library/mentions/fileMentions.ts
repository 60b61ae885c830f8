import { createMention } from '@/core/mentions/createMention';
import { datasourceScheme } from '@/core/mentions/datasources';
import type {
  AttachedFileMentionData,
  ExternalFileMentionData,
  ExternalFolderMentionData,
  PersonalFolderMentionData,
} from '@/core/mentions/mentionData';
import {
  isExternalFolderMentionData,
  isExternalSourceMentionData,
  isVirtualFolderMentionData,
} from '@/core/mentions/mentionDataGuards';
import { EXTERNAL_FILE_REF } from '@/core/mentions/sources/connectedFiles';
import type { MentionItem } from '@/core/mentions/types';
import type { FileContent } from '@/core/uploads/types';
import { asList, asRecord, asText, isRecord, type UnknownRecord } from '@/core/values/narrow';
import {
  isAttachedFileMentionData,
  isExternalFileMentionData,
  isOneDriveMentionData,
  isPersonalFolderMentionData,
} from './mentionDataGuards';

const FILE_DATA_TESTS: ((data: object) => boolean)[] = [
  isExternalFolderMentionData,
  isExternalFileMentionData,
  isPersonalFolderMentionData,
  isAttachedFileMentionData,
  isOneDriveMentionData,
  isExternalSourceMentionData,
  isVirtualFolderMentionData,
];

export function buildPersonalFolderMention(data: PersonalFolderMentionData): MentionItem {
  return createMention({ namespace: 'files', title: data.entryTitle, icon: 'IconFolder', data });
}

export function buildExternalFolderMention(data: ExternalFolderMentionData): MentionItem {
  return createMention({ namespace: 'files', title: data.folderName || data.folderPath, icon: 'IconFolder', data });
}

export function buildExternalFileMention(data: ExternalFileMentionData): MentionItem {
  const icon = data.sourceType === EXTERNAL_FILE_REF ? 'IconWorld' : 'IconFile';
  return createMention({ namespace: 'files', title: data.fileName, icon, data });
}

export function buildAttachedFileMention(data: AttachedFileMentionData): MentionItem {
  return createMention({ namespace: 'files', title: data.fileName, icon: 'IconPaperclip', data });
}

/** The files of a message that can be mentioned again: those with an id of any kind. */
export function attachedFileMentionsFromFileContents(
  records: readonly Partial<FileContent>[],
): AttachedFileMentionData[] {
  return records.flatMap(({ file_id, image_id, metadata, fileName, name, type }) => {
    const chatAttachmentId = metadata?.chat_attachment_id || asText(metadata?.chatAttachmentId);
    const fileId = file_id || image_id || chatAttachmentId;
    if (!fileId) return [];
    return {
      sourceId: fileId,
      attachmentFileId: fileId,
      chatAttachmentId,
      fileName: asText(fileName) || asText(name) || 'attachment',
      mimeType: asText(type),
    };
  });
}

function dataRecordsOf(mentions: unknown): UnknownRecord[] {
  return asList(mentions)
    .map((mention) => asRecord(mention)?.data)
    .filter(isRecord);
}

/** True for any file, folder or source entry, external ones too. */
export function hasInternalFileMention(mentions: unknown): boolean {
  return dataRecordsOf(mentions).some((data) => FILE_DATA_TESTS.some((test) => test(data)));
}

/** True when a mention carries any data at all. */
export function hasDirectSourceMention(mentions: unknown): boolean {
  return dataRecordsOf(mentions).some((data) => Object.keys(data).length > 0);
}

/** The path shown for a file of a connected source, such as `NextCloud://Team/Reports/q1.pdf`. */
export function buildExternalVirtualPath(file: {
  sourceType?: string | null;
  sourceLabel?: string | null;
  path?: string | null;
}): string {
  const parts = [file.sourceLabel, file.path].map((part) => (part ?? '').trim().replace(/^\/+|\/+$/g, ''));
  return `${datasourceScheme(file.sourceType)}://${parts.filter(Boolean).join('/')}`;
}
