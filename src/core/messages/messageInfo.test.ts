import { expect, test } from 'vitest';
import { collectMessageMetadataFiles } from './collectMessageMetadataFiles';
import { readCompletionTokens, readMessageModelName, readProcessingMetrics } from './messageInfoReaders';
import { formatProcessingBreakdown } from './processingBreakdown';
import type { ChatMessage } from './types';

const message = (fields: object) => ({ role: 'assistant', content: '', ...fields }) as ChatMessage;
const ttft = (duration: number) => ({ phase: 'ttft', duration });
const grounding = (duration: number) => ({ phase: 'grounding', duration });

test.each([
  [
    [ttft(2500), grounding(1000)],
    ['⚡ ttft 1.5 (71%)', '🔍 grounding 1 (29%)', '📊 total-duration 3.5'],
  ],
  [
    [ttft(1200), grounding(1500)],
    ['⚡ ttft 0 (44%)', '🔍 grounding 1.5 (56%)', '📊 total-duration 2.7'],
  ],
  [[ttft(1000)], ['⚡ ttft 1']],
  [[{ type: 'thinking', duration: 1001, metadata: { tokenCount: 350 } }], ['💭 thinking 1.001 (100%) (350 tokens)']],
  [
    [{ phase: 'thinking' }, { duration: 'long' }],
    ['⚙️ thinking 0', '⚙️ 1 0'],
  ],
])('the breakdown of %j', (metrics, expected) => {
  const rows = formatProcessingBreakdown(metrics);
  expect(rows.map((row) => [row.icon, row.key, row.durationSeconds, row.supplemental].join(' ').trim())).toEqual(
    expected,
  );
});

test.each([
  [{ files: [{ filename: 'Report.pdf' }], fileContents: [{ metadata: { source: ' report.pdf ' } }] }, 0, 1],
  [{ files: [{ filename: 'a' }, { filename: 'A' }], file: { filename: 'a ' } }, 1, 1],
  [{ files: [{}, {}, null], file: { filename: 'b' }, fileContents: [{}, 'text'] }, 2, 4],
])('each file of %j is listed once', (fields, keptFiles, totalCount) => {
  const collection = collectMessageMetadataFiles(message(fields));
  expect([collection.files.length, collection.totalCount]).toEqual([keptFiles, totalCount]);
});

test('the metadata fills in for the message, except behind a list that holds anything', () => {
  const metadata = { completion_tokens: 120, model: { name: ' Nova ' }, processing_metrics: [ttft(1)] };
  const answer = message({ completion_tokens: 0, processing_metrics: [], metadata });
  expect([readCompletionTokens(answer), readMessageModelName(answer)]).toEqual([120, 'Nova']);
  expect(readProcessingMetrics(answer)).toEqual([ttft(1)]);
  expect(readProcessingMetrics(message({ processing_metrics: ['ttft'], metadata }))).toEqual([]);
});
