import { fetchRawDialogForWrite, putRawDialog } from './conversations';
import { queueDialogWrite } from './conversationWrites';

/** The list lives in the branched document, so this waits for a turn of the conversation to be stored. */
export function persistConversationMediaGenerationTools(conversationId: string, toolIds: string[]): Promise<void> {
  return queueDialogWrite(conversationId, async () => {
    const dialog = await fetchRawDialogForWrite(conversationId);
    await putRawDialog(conversationId, { ...dialog, media_generation_tools: toolIds });
  });
}
