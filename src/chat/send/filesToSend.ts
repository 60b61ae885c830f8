import { currentVisit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import type { ChatMessage } from '@/core/messages/types';
import { fileContentName } from '@/core/uploads/fileContent';
import type { TakenContent } from './takenContent';

/** A file that was removed since the tap stays out. Once the chat was left, its composer no longer tells. */
export function filesToSend(taken: TakenContent): Pick<ChatMessage, 'files' | 'fileContents'> {
  const inComposer = composerUploads.buildSendPayload().fileContents.map(fileContentName);
  const isKept = (_: unknown, index: number) =>
    currentVisit() !== taken.visit || inComposer.includes(fileContentName(taken.fileContents[index]!));
  const fileContents = taken.fileContents.filter(isKept);
  return fileContents.length > 0 ? { files: taken.files?.filter(isKept), fileContents } : {};
}
