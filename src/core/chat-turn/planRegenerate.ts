import { resolveBranchContextForSend } from '@/core/dialog/branching/branchContext';
import { findAssistantInRawDialog, resolveRegenerateTargetsFromRaw } from '@/core/dialog/branching/regenerateLookups';
import {
  buildRegenerateOperation,
  resolveParentUserForAssistantRegenerate,
} from '@/core/dialog/branching/regenerateOperation';
import { isAssistantBranchLimitReached } from '@/core/dialog/branchLimits';
import { countBranches } from '@/core/dialog/branchMetadata';
import { conversationFromRawDialog } from '@/core/dialog/flattenDialog';
import type { BranchContext, RawDialog, RegenerateOperation } from '@/core/dialog/types';
import { readStoredMentions } from '@/core/mentions/composerMentions';
import { responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { answerIds, endedAnswersTo, findShownAnswer, findStoredEnd } from './storedAnswers';

export type RegeneratePlan = {
  /** The tapped answer as the chat shows it now. */
  answer: ChatMessage;
  question: ChatMessage;
  operation: RegenerateOperation;
  branchContext: BranchContext;
  /** The versions that exist already, none of which is the new answer. */
  earlierAnswerIds: string[];
};
export type RegenerateRefusal = 'limitReached' | 'noQuestion' | 'noOperation' | 'notStored';

type Sources = {
  /** Missing when the read failed. The shown list is then used, and only the server checks the branch limit. */
  raw?: RawDialog;
  shown: readonly ChatMessage[];
  shownBranchContext: BranchContext;
  /** The last turn, while its answer is complete but not yet seen in storage. */
  due?: { question: ChatMessage; earlierAnswerIds: string[] };
};

/** The question with its stored mentions, which a message made of the stored node lacks. */
function withStoredMentions(question: ChatMessage, raw: RawDialog, answer: ChatMessage): ChatMessage {
  const target = { nodeId: answer.nodeId, metadataId: answer.metadata?.id };
  const mentions = readStoredMentions(findAssistantInRawDialog(raw, target)?.parentUser?.mentions);
  return mentions.length > 0 ? { ...question, mentions } : question;
}

function locate(answer: ChatMessage, { raw, shown, shownBranchContext }: Sources) {
  const stored = raw && resolveRegenerateTargetsFromRaw(raw, answer);
  if (stored) {
    const parentUser = withStoredMentions(stored.parentUser, raw, answer);
    return { ...stored, parentUser, branchContext: resolveBranchContextForSend(conversationFromRawDialog(raw)) };
  }

  const parentUser = resolveParentUserForAssistantRegenerate(shown, answer);
  if (!parentUser) return null;
  const answers = responsesWithRole(parentUser, 'assistant');
  return {
    parentUser,
    assistantMessage: answer,
    userMessageIndex: shown.indexOf(parentUser),
    nextAssistantBranchCount: raw ? countBranches(answers, parentUser.assistantBranchMetadata) : 0,
    branchContext: shownBranchContext,
  };
}

/** Where a further version of the tapped answer belongs. */
export function planRegenerate(tapped: ChatMessage, sources: Sources): RegeneratePlan | RegenerateRefusal {
  const answer = findShownAnswer(sources.shown, tapped) ?? tapped;
  const found = locate(answer, sources);
  if (!found) return 'noQuestion';
  if (isAssistantBranchLimitReached(found.nextAssistantBranchCount)) return 'limitReached';

  const { parentUser: question, assistantMessage, userMessageIndex, branchContext } = found;
  const operation = buildRegenerateOperation({
    userMessage: question,
    assistantMessage,
    activePath: branchContext.activePath,
    targetMessageIndex: userMessageIndex,
  });
  if (!operation) return 'noOperation';

  const stored = sources.raw ? conversationFromRawDialog(sources.raw).messages : [];
  const { due } = sources;
  const isOfQuestion = due && due.question.nodeId === question.nodeId;
  // An answer that is stored only after this, under an id of its own, would pass for the new one.
  if (isOfQuestion && !findStoredEnd(stored, question, due.earlierAnswerIds)) return 'notStored';
  const versions = [answer, ...endedAnswersTo(stored, question), ...endedAnswersTo(sources.shown, question)];
  return { answer, question, operation, branchContext, earlierAnswerIds: answerIds(versions) };
}
