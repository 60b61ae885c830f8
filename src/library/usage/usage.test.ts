import { expect, it } from 'vitest';
import { buildChatUsageMetadata } from './buildChatUsageMetadata';
import { buildMediaUsageMetadata } from './buildMediaUsageMetadata';
import { getMediaAllowanceExceededMessage, summarizeMediaBudget } from './mediaAllowance';
import {
  formatRateLimitProgress,
  formatRateLimitResetTime,
  formatUsageCostEur,
  sortUsageStatRows,
} from './usageFormatting';
import { parseUsageMetadata, serializeUsageMetadata } from './usageMetadata';

it('records nothing but the model of a plain chat request', () => {
  const metadata = buildChatUsageMetadata({ modelResolved: 'm', fastMode: false, verbosity: '', plugins: 7 as never });
  const text = serializeUsageMetadata(metadata);
  expect(text).toBe('{"schema_version":1,"feature":"chat","model_resolved":"m"}');
  expect(parseUsageMetadata(JSON.parse(text))).toEqual(metadata);
  expect([text, { feature: 'chat', schema_version: '1' }].map(parseUsageMetadata)).toEqual([null, null]);
});

it('records the settings, features and tools of a sub-agent request in order', () => {
  const metadata = buildChatUsageMetadata({
    subAgentMode: true,
    workflowMode: 'plan',
    thinkingBudgetTokens: 0,
    reasoningEffort: 'high',
    knowledgeGrounding: true,
    plugins: [{ id: 'a', name: 'A' }, { name: 'B' }, {}],
    mcpToolCount: 2,
    activeInternalToolNames: [],
    memoryMode: true,
    xaiTools: [{ type: 'x_search' }, {}],
  });
  expect(metadata).toEqual({
    schema_version: 1,
    feature: 'agent',
    settings: { reasoning_effort: 'high', thinking_budget_tokens: 0 },
    features: [
      { name: 'knowledge_grounding', mode: 'full', source_count: 0 },
      ...['a', 'B', 'unknown'].map((tool) => ({ name: 'rag_tool', tool })),
      { name: 'mcp_tools', count: 2 },
      { name: 'memory' },
      { name: 'workflow_mode', mode: 'sub_agent' },
    ].map((feature) => ({ ...feature, enabled: true, overhead_billable: false })),
    tools: [{ name: 'x_search', provider_tool: true }],
  });
});

it('sizes a media request: a duration of 0 counts, a count of 0 does not', () => {
  const facts = { feature: 'video', durationSeconds: 0, referenceImageCount: 0, endFrame: true, trackCount: 2 };
  expect(buildMediaUsageMetadata(facts).billable_dimensions).toStrictEqual([
    { key: 'video.duration_seconds', value: 0, unit: 'second' },
    { key: 'media.end_frame', value: true },
    { key: 'music.track_count', value: 2, unit: 'count' },
  ]);
});

it.each([
  [formatRateLimitProgress(29, 200), '29 / 200 (15%)'],
  [formatRateLimitProgress(150, 100), '150 / 100 (100%)'],
  [formatRateLimitProgress(7, 0), '7'],
  [formatUsageCostEur(1.5), '1,5000\u00A0€'],
  [formatRateLimitResetTime('2026-03-04T05:06:00'), '04.03.26, 05:06'],
  [formatRateLimitResetTime('soon'), 'soon'],
])('formats %s', (text, expected) => {
  expect(text).toBe(expected);
});

it('sorts a copy of the rows by cost, then by count', () => {
  const rows = [{ usage_count: 9 }, { usage_cost_eur: 1, usage_count: 1 }, { usage_cost_eur: 1, usage_count: 2 }];
  expect(sortUsageStatRows(rows).map((row) => rows.indexOf(row))).toEqual([2, 1, 0]);
});

it.each([
  [{ remaining_count: 5 }, { exceeded: false, lowRemaining: false, remaining: 5 }],
  [{ remaining_count: 0 }, { exceeded: false, lowRemaining: true, remaining: 0 }],
  [
    { remaining_count: 4, exceeded: true },
    { exceeded: true, lowRemaining: false, remaining: 4 },
  ],
  [
    { remaining_count: 1, limit_type: 'cost' },
    { exceeded: false, lowRemaining: false, remaining: null },
  ],
])('summarises the budget %j among others', (fields, summary) => {
  const budget = { feature_scopes: ['video'], limit_type: 'count' };
  const others = [
    { ...budget, remaining_count: null },
    { feature_scopes: ['image'], exceeded: true },
  ];
  expect(summarizeMediaBudget([{ ...budget, ...fields }, ...others], 'video')).toEqual(summary);
});

it.each([
  ['music', 'audio'],
  ['constructor', 'media'],
])('calls the allowance for %s "%s"', (kind, word) => {
  expect(getMediaAllowanceExceededMessage(kind)).toContain(`its ${word} generation allowance`);
});
