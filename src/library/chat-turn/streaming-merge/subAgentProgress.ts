import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import { isStreamingAssistantCandidate } from './streamingPositions';

type Runs = readonly UnknownRecord[] | null | undefined;
type Continuation = UnknownRecord | null | undefined;

const RUN_FIELDS = ['id', 'status', 'currentStep', 'currentStepLabel', 'resultPreview', 'error'];
const ID_LISTS = ['runIds', 'pendingRunIds', 'completedRunIds', 'failedRunIds'];

const runsOf = (message?: ChatMessage) => recordsIn(message?.metadata?.subAgentRuns);
const continuationOf = (message?: ChatMessage) => asRecord(message?.metadata?.subAgentContinuation);

function runSignature(run: UnknownRecord): string {
  const steps = recordsIn(run.steps).map(({ key, status }) => [key, status].join(':'));
  return [...RUN_FIELDS.map((field) => run[field]), steps.join('|')].join('::');
}

function continuationSignature(continuation: UnknownRecord): string {
  const idLists = ID_LISTS.map((field) => asList(continuation[field]).map(String).sort().join(','));
  return [continuation.id, continuation.status, ...idLists].join('::');
}

function subAgentSignature(message: ChatMessage | undefined): string {
  if (!message?.metadata) return '';
  const continuation = continuationOf(message);
  const runs = runsOf(message).map(runSignature).sort().join('||');
  return `${runs}##${continuation ? continuationSignature(continuation) : ''}`;
}

/** The server's last answer, when it tells of sub-agents. */
function findReport(serverMessages: readonly ChatMessage[] | null | undefined): ChatMessage | undefined {
  const answer = serverMessages?.findLast((message) => message.role === 'assistant');
  return runsOf(answer).length > 0 || continuationOf(answer) ? answer : undefined;
}

function findTarget(shown: readonly ChatMessage[], { nodeId }: ChatMessage): ChatMessage | undefined {
  const answers = shown.filter((message) => message.role === 'assistant');
  return (
    answers.findLast((answer) => !!nodeId && answer.nodeId === nodeId) ??
    answers.findLast(isStreamingAssistantCandidate)
  );
}

/** Takes only the sub-agents' progress, and a missing node id, from the server's last answer. */
export function mergeStreamingAssistantMetadataFromBackend(
  shown: ChatMessage[],
  serverMessages?: readonly ChatMessage[] | null,
): ChatMessage[] {
  const report = findReport(serverMessages);
  const target = report && findTarget(shown, report);
  if (!report || !target) return shown;

  const runsById = new Map([...runsOf(target), ...runsOf(report)].map((run) => [run.id, run]));
  const metadata = {
    ...target.metadata,
    subAgentRuns: runsOf(report).length > 0 ? [...runsById.values()] : target.metadata?.subAgentRuns,
    subAgentContinuation: continuationOf(report) ?? continuationOf(target),
  };
  const merged = { ...target, nodeId: target.nodeId || report.nodeId, metadata };
  return shown.map((message) => (message === target ? merged : message));
}

export function subAgentMetadataChanged(
  shown: readonly ChatMessage[],
  serverMessages?: readonly ChatMessage[] | null,
): boolean {
  const report = findReport(serverMessages);
  return !!report && subAgentSignature(findTarget(shown, report)) !== subAgentSignature(report);
}

/** True when both hold the same progress, in any order. */
export function compareSubAgentRunsForMemo(a: Runs, b: Runs): boolean {
  if (!a || !b) return !a && !b;
  const signatures = new Set(a.map(runSignature));
  return a.length === b.length && b.every((run) => signatures.has(runSignature(run)));
}

/** True when both hold the same progress. */
export function compareSubAgentContinuationForMemo(a: Continuation, b: Continuation): boolean {
  return a && b ? continuationSignature(a) === continuationSignature(b) : !a && !b;
}
