import type { ChatMessage } from '@/core/messages/types';
import type { FileContent } from '@/core/uploads/types';
import type { ChatBodyCore, ChatBodyCoreFields, ChatRequestBody, ChatSendRequest } from './requestTypes';

/** Picks the wire fields, in their order. A missing value stays `undefined`, which JSON leaves out. */
export function buildChatBodyCore(fields: ChatBodyCoreFields): ChatBodyCore {
  return {
    model: fields.model,
    messages: fields.messages,
    prompt: fields.prompt,
    temperature: fields.temperature,
    encryption: fields.encryption,
    plugins: fields.plugins ?? [],
    knowledgeGrounding: fields.knowledgeGrounding,
    groundingUserInitiated: fields.groundingUserInitiated,
    orvaneMode: fields.orvaneMode,
    knowledgeContext: fields.knowledgeContext,
    selectedGroundingSources: fields.selectedGroundingSources,
    reasoningEffort: fields.reasoningEffort,
    verbosity: fields.verbosity,
    maxOutputMode: fields.maxOutputMode,
    fastMode: fields.fastMode,
    hasPersistedRecord: fields.hasPersistedRecord,
    usePolling: fields.usePolling ?? true,
    conversationId: fields.conversationId,
    folderId: fields.folderId ?? null,
    sub_agent_mode: fields.sub_agent_mode,
    sub_agent_model_id: fields.sub_agent_model_id,
    sub_agent_max_concurrency: fields.sub_agent_max_concurrency,
    activePath: fields.activePath,
    activeDialogIndex: fields.activeDialogIndex,
    operation: fields.operation,
  };
}

export function extractFileContentsForBody(messages: readonly ChatMessage[]): FileContent[] | undefined {
  const fileContents = messages.findLast((message) => message.role === 'user')?.fileContents;
  return fileContents?.length ? fileContents : undefined;
}

/** Whatever else travels on the request (callbacks, detected plugins) stays in the client. */
export function buildChatRequestBody(request: ChatSendRequest): ChatRequestBody {
  return {
    ...buildChatBodyCore({
      ...request,
      encryption: request.encryption ?? true,
      knowledgeGrounding: request.knowledgeGrounding ?? false,
      groundingUserInitiated: request.groundingUserInitiated ? true : undefined,
      selectedGroundingSources: request.groundingSources,
    }),
    id: request.conversationId,
    proxyConnection: true,
    fileContents: extractFileContentsForBody(request.messages),
    effectiveToolChannels: request.effectiveToolChannels,
    toolsPolicy: request.effectiveToolChannels?.toolsPolicy,
  };
}
