import type { ChatMessage, MessageFileEntry } from '@/core/messages/types';
import type { FileContent } from '@/core/uploads/types';
import { asText, finiteNumber, isRecord, nonBlankText } from '@/core/values/narrow';

/** What a user message takes along when it is sent again as the base of a new branch. */
export type BranchingMessageContext = { plugins: string[] } & Pick<
  ChatMessage,
  'files' | 'fileContents' | 'attachedEmailIds' | 'modelSettings' | 'primingContent' | 'knowledgeGrounding'
>;

export function extractBranchingMessageContext(message: ChatMessage): BranchingMessageContext {
  return {
    files: message.files,
    fileContents: message.fileContents,
    plugins: message.plugins ?? [],
    attachedEmailIds: message.attachedEmailIds,
    modelSettings: message.modelSettings,
    primingContent: message.primingContent,
    knowledgeGrounding: message.knowledgeGrounding,
  };
}

function toFileContent(entry: MessageFileEntry): FileContent {
  const text = asText(entry.full_text_representation) ?? '';
  const source = asText(entry.filename) ?? '';
  const fileId = nonBlankText(entry.file_id);
  return {
    text,
    ...(fileId !== undefined && { file_id: fileId }),
    metadata: {
      source,
      filetype: source.slice(source.lastIndexOf('.') + 1),
      filesize: text.length,
      char_count: text.length,
      word_count: text.match(/\S+/g)?.length ?? 0,
      token_count: finiteNumber(entry.token_count) ?? 0,
      ...(fileId !== undefined && { chat_attachment_id: fileId }),
    },
  };
}

/** The message's own file contents win; the entries stand in for them on a message that was stored without. */
export function deriveFileContentsFromFiles(
  files?: readonly MessageFileEntry[],
  fileContents?: FileContent[],
): FileContent[] | undefined {
  if (fileContents?.length) return fileContents;
  const usable = (files ?? []).filter(
    (entry) => isRecord(entry) && (nonBlankText(entry.full_text_representation) ?? nonBlankText(entry.file_id)),
  );
  return usable.length > 0 ? usable.map(toFileContent) : fileContents;
}

/** The message without its answers, ready to be sent again. `primingContent` wins over the message's own. */
export function prepareMessageForRegeneration(message: ChatMessage, primingContent?: string): ChatMessage {
  const { files, fileContents, ...context } = extractBranchingMessageContext(message);
  return {
    role: 'user',
    content: message.content,
    originalContent: message.originalContent,
    fileContents: deriveFileContentsFromFiles(files, fileContents),
    files,
    ...context,
    primingContent: primingContent || context.primingContent,
    nodeId: message.nodeId,
    parentNodeId: message.parentNodeId,
    userBranchInfo: message.userBranchInfo,
    activeUserBranchIndex: message.activeUserBranchIndex,
    activeAssistantBranchIndex: message.activeAssistantBranchIndex,
    mentions: message.mentions,
    orvaneMetadata: message.orvaneMetadata,
    ...(message.targetNodeId ? { targetNodeId: message.targetNodeId } : {}),
  };
}
