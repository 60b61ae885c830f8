import { RUN_START_LIMIT_MS } from '@/api/client/idleTimeout';
import { startWork } from '@/api/client/startWork';
import { asRecord, nonBlankText, type UnknownRecord } from '@/core/values/narrow';

export type MediaToolRequest = {
  toolName: string;
  payload: UnknownRecord;
  origin: { conversationId: string; messageNodeId?: string };
};

/** Starts the run that a media call asks for, and returns the portal's `result`. */
export async function executeMediaTool(request: MediaToolRequest): Promise<unknown> {
  const answer = asRecord(await startWork('/api/media/tool-execute', request, RUN_START_LIMIT_MS));
  if (answer?.success === true && answer.result) return answer.result;
  throw new Error(nonBlankText(answer?.error) ?? 'Media tool execution failed');
}
