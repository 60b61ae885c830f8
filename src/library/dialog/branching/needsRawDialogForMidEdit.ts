import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

function showsSignsOfBranching(message: ChatMessage): boolean {
  return (
    storedBranchTotal(message.userBranchMetadata) > 1 ||
    storedBranchTotal(message.assistantBranchMetadata) > 1 ||
    responsesOf(message).length > 1
  );
}

/** True when the shown list doesn't tell reliably where an edit belongs. */
export function needsRawDialogForMidEdit(messages: readonly ChatMessage[], parentAssistant: ChatMessage): boolean {
  if (!trimmedText(parentAssistant.nodeId)) return true;
  const lacksAnswers =
    responsesOf(parentAssistant).length <= 1 || responsesWithRole(parentAssistant, 'assistant').length === 0;
  return (!!parentAssistant.assistantBranchMetadata && lacksAnswers) || messages.some(showsSignsOfBranching);
}
