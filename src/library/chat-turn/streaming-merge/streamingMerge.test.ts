import { expect, test } from 'vitest';
import { answer, contents, streaming, user } from '@/core/messages/messages.fixtures';
import { mergeFinalAssistantForLatestUser } from './mergeFinalAssistantForLatestUser';
import { mergeMissingUserMessages } from './mergeMissingUserMessages';
import { mergeStreamingAssistantMessage } from './mergeStreamingAssistantMessage';
import { getInFlightStreamingAssistantIndex, shouldShowFallbackStreamingLoader } from './streamingPositions';
import { normalizeMessagesForStreamingUi } from './stripStreamingMarks';
import { mergeStreamingAssistantMetadataFromBackend, subAgentMetadataChanged } from './subAgentProgress';

const toolResult = answer('Tool', { metadata: { isInternalToolResult: true } });
const forced = { forceReplaceAssistant: true };

test.each([
  ['after_user', [], {}, ['Hello']],
  ['empty_placeholder', [answer('')], {}, ['Hello']],
  ['incremental_update', [streaming('Hel')], {}, ['Hello']],
  ['streaming_candidate_update', [streaming('Bye')], {}, ['Hello']],
  ['turn_revision_reset', [streaming('Bye')], forced, ['Hello']],
  ['stale_assistant_before_latest_user', [answer('Old')], forced, ['Old', 'Hello']],
  ['after_unmarked_assistant', [answer('Old')], {}, ['Old', 'Hello']],
  ['preserve_internal_tool_result', [toolResult], {}, ['Tool', 'Hello']],
  ['empty_text', [], { currentText: ' ', orchestrationPhase: 'idle' }, []],
  ['after_user', [], { currentText: ' ', orchestrationPhase: 'executing_tools' }, ['']],
  ['orchestration_metadata_only', [answer('Old')], { currentText: '', toolActivity: [{}] }, ['Old']],
])('a streamed text is merged as %s', (reason, tail, update, texts) => {
  const merged = mergeStreamingAssistantMessage({ messages: [user('Q'), ...tail], currentText: 'Hello', ...update });
  expect([merged.reason, contents(merged.messages)]).toEqual([reason, ['Q', ...texts]]);
});

test('the final answer replaces what was streamed, but no tool result', () => {
  const finish = (...tail: (typeof toolResult)[]) =>
    mergeFinalAssistantForLatestUser([user('Q'), ...tail], streaming('End'));
  expect(finish(streaming('a'), streaming('b'))).toEqual([user('Q'), answer('End')]);
  expect(contents(finish(toolResult, streaming('b')))).toEqual(['Q', 'Tool', 'End']);
  expect(contents(finish(toolResult))).toEqual(['Q', 'Tool', 'End']);
});

test('an answer in front of a waiting message is in flight, and alone keeps its marks', () => {
  const older = answer('Old', { metadata: { isStreamingAssistant: true, toolActivity: [1] } });
  const messages = [older, user('Q'), streaming('Now'), user('Next')];
  const status = { streamingStatus: 'streaming', isConversationStreaming: true };
  expect([getInFlightStreamingAssistantIndex(messages, status), getInFlightStreamingAssistantIndex(messages)]).toEqual([
    2, -1,
  ]);
  expect([messages, [user('Q')]].map((list) => shouldShowFallbackStreamingLoader(list, status))).toEqual([false, true]);
  const normalized = normalizeMessagesForStreamingUi(messages, { ...status, preserveInFlightAssistant: true });
  expect([normalized[0]?.metadata, normalized[2]]).toEqual([{ toolActivity: [1] }, streaming('Now')]);
});

test("the server's user messages come once, as typed, in front of the streaming answer", () => {
  const missing = user('With context', { nodeId: '2', originalContent: 'Typed' });
  const server = [user('Q', { nodeId: 'renamed' }), missing, missing];
  const merged = mergeMissingUserMessages([user('Q', { nodeId: '1' }), streaming('A')], server);
  expect(contents(merged)).toEqual(['Q', 'Typed', 'A']);
});

test('sub-agent runs are merged by id', () => {
  const run = (id: string, status: string) => ({ id, status });
  const shown = [answer('A', { metadata: { isStreamingAssistant: true, subAgentRuns: [run('1', 'running')] } })];
  const server = [answer('', { nodeId: 'n', metadata: { subAgentRuns: [run('2', 'running'), run('1', 'done')] } })];
  const merged = mergeStreamingAssistantMetadataFromBackend(shown, server);
  expect(merged).toMatchObject([{ nodeId: 'n', metadata: { subAgentRuns: [run('1', 'done'), run('2', 'running')] } }]);
  expect([subAgentMetadataChanged(shown, server), subAgentMetadataChanged(merged, server)]).toEqual([true, false]);
});
