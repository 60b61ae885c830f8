import { expect, it } from 'vitest';
import { FETCH_BODY, searchBody, toolBlock } from '@/core/assistant-text/answers.fixtures';
import { readPieces } from '@/core/assistant-text/pieces';
import { buildToolActivityTimeline } from './activityTimeline';
import { buildAssistantActivityModel } from './buildAssistantActivityModel';
import type { TimelineEntry } from './types';

type Input = Omit<Parameters<typeof buildAssistantActivityModel>[0], 'pieces'> & { content?: string };

const build = ({ content = '', ...options }: Input) =>
  buildAssistantActivityModel({ pieces: readPieces(content, options.isStreaming), ...options });
const idsOf = (timeline: TimelineEntry[]) => timeline.map((entry) => (entry.type === 'tool' ? entry.row.id : entry.id));

it.each([
  'Plain',
  toolBlock('tool_name: sql'),
  toolBlock('tool_name: sql\nquery: <think>r'),
  toolBlock('a: |-\n  ```yaml\n  tool_name: send_email\n  output: Sent\n  ```'),
  '```tool\ntool_name: sql\noutput: 1',
  `<think></think>\`\`\`yaml\noutput: 1\n\`\`\``,
])('shows nothing for %j', (content) => expect(build({ content }).isEmpty).toBe(true));

it('makes one row for each tool that ran in the text', () => {
  const content = [searchBody(2), searchBody(3), 'tool_name: get_memory\noutput: [', FETCH_BODY]
    .map(toolBlock)
    .join('');
  const { rows, header } = build({ content });
  expect(rows).toMatchObject([
    { id: 'text-0-websearch', kind: 'web', count: 5, countKey: 'results', detailMode: 'websearch', startedAt: 1 },
    { id: 'text-2-get-memory', titleKey: 'memoryRead', count: undefined, countKey: undefined },
    { id: 'text-3-webget', count: 1, countKey: 'pages', yamlContents: [`${FETCH_BODY}\n`] },
  ]);
  expect(header).toEqual({ state: 'usedTools', count: 3, hint: 'search · memory · web' });
});

it('joins stored rows with the blocks of the same name and passes over broken entries', () => {
  const stored = [
    { id: 'a', toolName: 'WebSearch', status: 'done', count: 0, startedAt: 900 },
    { id: 'b', toolName: 'websearch', status: 'error', count: 7, startedAt: 800 },
    { id: 'c', toolName: 'web_get', status: 'done', startedAt: 950 },
    { id: 'd', toolName: 4 },
    null,
  ];
  const model = build({ content: toolBlock(searchBody(2)) + toolBlock(FETCH_BODY), persistedToolActivity: stored });
  expect(model.rows.map((row) => row.count)).toEqual([2, 7, undefined, 1]);
  expect(idsOf(model.timeline)).toEqual(['text-1-webget', 'b', 'a', 'c']);
  expect(model.header.count).toBe(3);
});

it('shows the tool that runs, with earlier reasoning before all tools', () => {
  const content = `<think>r</think>${toolBlock(searchBody(1))}\`\`\`tool\ntool_name: "webget`;
  const model = build({ content, isStreaming: true });
  expect(model).toMatchObject({ isBusy: true, header: { state: 'usingTools', runningKind: 'webget', count: 1 } });
  expect(idsOf(model.timeline)).toEqual(['reasoning', 'text-0-websearch', 'running-webget']);
  expect(idsOf(build({ content }).timeline)).toEqual(['text-0-websearch', 'reasoning']);
});

it('shows a third tool that still streams', () => {
  const sql = toolBlock('tool_name: sql\noutput: 1');
  const { rows } = build({ content: `${sql}${sql}\`\`\`tool\nid: 1\ntool_name: web-get\nur`, isStreaming: true });
  expect(rows).toMatchObject([
    { toolName: 'sql', yamlContents: { length: 2 } },
    { toolName: 'web-get', status: 'running' },
  ]);
});

it.each([
  ['<think>', true],
  ['<think>r', false],
])('thinks while %j streams', (content, isRunning) => {
  expect(build({ content, isStreaming: true })).toMatchObject({
    isBusy: true,
    header: { state: 'thinking' },
    timeline: [{ type: 'thinking', isRunning }],
  });
});

it('prefers the stored trace and shows its duration', () => {
  expect(build({ content: '<think>r', reasoningTrace: { text: 'stored', durationMs: 1200 } })).toMatchObject({
    reasoning: { text: 'stored' },
    isBusy: false,
    header: { state: 'thought', count: 0, durationMs: 1200 },
  });
});

it('places reasoning by its start time and ends the timeline with the progress label', () => {
  const { rows: toolRows } = build({ content: toolBlock(searchBody(1)) + toolBlock(FETCH_BODY) });
  const reasoningTrace = { text: 'r', startedAt: 1.5 };
  const timeline = buildToolActivityTimeline({ toolRows, reasoningTrace, activeProgressLabel: ' Reading ' });
  expect(idsOf(timeline)).toEqual(['text-0-websearch', 'reasoning', 'text-1-webget', 'active-progress']);
});
