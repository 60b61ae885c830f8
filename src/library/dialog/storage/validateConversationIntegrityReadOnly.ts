import { MAX_ASSISTANT_BRANCHES, MAX_USER_BRANCHES } from '@/core/dialog/branchLimits';
import { responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import type { CheckResult } from './types';

const USER_BRANCHES = {
  label: 'User',
  role: 'user',
  ownerRole: 'assistant',
  metadataField: 'userBranchMetadata',
  indexField: 'activeUserBranchIndex',
  limit: MAX_USER_BRANCHES,
} as const;

const ASSISTANT_BRANCHES = {
  label: 'Assistant',
  role: 'assistant',
  ownerRole: 'user',
  metadataField: 'assistantBranchMetadata',
  indexField: 'activeAssistantBranchIndex',
  limit: MAX_ASSISTANT_BRANCHES,
} as const;

type BranchKind = typeof USER_BRANCHES | typeof ASSISTANT_BRANCHES;

function fieldIssues({ role, content }: { role?: string; content?: string }, index: number): string[] {
  const issues: string[] = [];
  if (!role || !content) issues.push(`Message ${index}: Missing role or content`);
  if (role !== 'user' && role !== 'assistant') issues.push(`Message ${index}: Invalid role "${role}"`);
  return issues;
}

function branchCountIssues(message: ChatMessage, kind: BranchKind): string[] {
  const metadata = message[kind.metadataField];
  if (message.role !== kind.ownerRole || !Array.isArray(message.responses) || !metadata) return [];
  const count = responsesWithRole(message, kind.role).length;
  const issues: string[] = [];
  // A branch record of no branches is a fault too, although its total agrees.
  if (count === 0 || metadata.totalBranches !== count) {
    issues.push(`${kind.label} branch metadata mismatch: expected ${metadata.totalBranches}, got ${count} branches`);
  }
  if (count > kind.limit) issues.push(`${kind.label} branches exceed limit: ${count} > ${kind.limit}`);
  return issues;
}

function parentIndexIssues(message: ChatMessage, messageCount: number): string[] {
  const index = message.userBranchInfo?.parentAssistantBranchContext?.parentDialogIndex;
  return typeof index === 'number' && index >= messageCount
    ? [`Nested message points to invalid parent index ${index} (total messages: ${messageCount})`]
    : [];
}

function activeIndexIssues(message: ChatMessage, kind: BranchKind): string[] {
  const index = message[kind.indexField];
  if (typeof index !== 'number' || !message[kind.metadataField]) return [];
  const count = responsesWithRole(message, kind.role).length;
  return index >= count ? [`${kind.indexField} ${index} out of bounds (${count} branches)`] : [];
}

/** Checks the branch bookkeeping of the listed messages; what is nested below their responses is not looked at. */
export function validateConversationIntegrityReadOnly(conversation: {
  messages?: readonly ChatMessage[];
}): CheckResult {
  const messages = conversation.messages ?? [];
  const issues = [
    ...messages.flatMap(fieldIssues),
    ...messages.flatMap((message) => branchCountIssues(message, USER_BRANCHES)),
    ...messages.flatMap((message) => branchCountIssues(message, ASSISTANT_BRANCHES)),
    ...messages.flatMap((message) => parentIndexIssues(message, messages.length)),
    ...messages.flatMap((message) => [
      ...activeIndexIssues(message, USER_BRANCHES),
      ...activeIndexIssues(message, ASSISTANT_BRANCHES),
    ]),
  ];
  return { valid: issues.length === 0, issues };
}
