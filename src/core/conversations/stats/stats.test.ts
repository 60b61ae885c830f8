import { expect, test } from 'vitest';
import { calculateMobileConversationStats } from './calculateConversationStats';
import { stripToolBlocksForStats } from './textCleaners';

test.each([
  ['```tool\nname: a\n``` [TOOL_EXECUTED:a]', ''],
  ['a```tool x```b```tool y```c', 'abc'],
  ['```tools\na\n```', '```tools\na\n```'],
  ['```tool\nopen', '```tool\nopen'],
  ['[TOOL_EXECUTED:] [TOOL_EXECUTED:open', '[TOOL_EXECUTED:] [TOOL_EXECUTED:open'],
])('%j is counted as %j', (text, cleaned) => {
  expect(stripToolBlocksForStats(text)).toBe(cleaned);
});

test('the input tokens of an answer are those of the question before it, and files and plugins count once', () => {
  const retried = {
    role: 'assistant',
    content: '12345```tool x```',
    modelId: 'm',
    processing_metrics: [{ type: 'toString', duration: 1 }, { duration: 2 }],
  };
  const stats = calculateMobileConversationStats(
    {
      messages: [
        { role: 'assistant', content: 'Hi' },
        {
          role: 'user',
          content: '1234',
          files: [{ filename: 'a.pdf', token_count: 10 }],
          plugins: ['web'],
          responses: [retried, retried],
        },
        {
          role: 'assistant',
          model: { id: 'm', name: 'Mini' },
          completion_tokens: 7,
          streamingDuration: 40,
          processing_metrics: [{ type: 'thinking', duration: 5 }],
        },
        retried,
        { role: 'system', content: 'ignored' },
        {
          role: 'user',
          content: 'unanswered',
          files: [{}, {}],
          fileContents: [{ text: 'x', metadata: { source: 'a.pdf' } }],
          plugins: ['mail', 'web'],
        },
      ],
    },
    stripToolBlocksForStats,
  );

  expect(stats).toMatchObject({
    creationDate: '',
    totalUserMessages: 2,
    totalAssistantMessages: 3,
    totalBranches: 1,
    totalFiles: 2,
    totalStreamingDurationMs: 40,
    pluginsUsed: ['web', 'mail'],
    processingMetrics: { thinking: 5, other: 3 },
    modelStats: [
      { modelId: 'unknown', totalInputTokens: 0, totalOutputTokens: 1 },
      { modelName: 'Mini', assistantMessages: 2, totalInputTokens: 22, totalOutputTokens: 9 },
    ],
  });
});

test('malformed fields of stored messages count as absent', () => {
  const stored = `[
    { "role": "user", "content": [{ "type": "image" }], "files": [null], "fileContents": {}, "plugins": "web" },
    { "role": "assistant", "content": "1234", "processing_metrics": {} }
  ]`;
  expect(calculateMobileConversationStats({ messages: JSON.parse(stored) })).toMatchObject({
    totalFiles: 0,
    pluginsUsed: [],
    modelStats: [{ totalInputTokens: 0, totalOutputTokens: 1 }],
  });
});
