import { expect, test } from 'vitest';
import { calculateMobileConversationStats } from './calculateConversationStats';
import { calculateMultiDialogStats } from '@/library/conversations/stats/calculateMultiDialogStats';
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

test('each answer is charged the question before it, and files and plugins count once', () => {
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

test("a multi-model dialog lists every thread, and the composer's prompts are no user messages", async () => {
  const messages = [
    { role: 'user', text: '12345' },
    { role: 'assistant', text: 'x' },
  ];
  const stats = await calculateMultiDialogStats('d', {
    loadMultiDialog: async () => ({
      modelConversations: [
        { modelId: 'a', modelName: 'A', messages },
        { modelId: 'silent', modelName: 'B' },
      ],
      composerConfig: { enabled: true },
      metadata: { composerConversation: { messages } },
    }),
  });
  expect(stats).toMatchObject({ totalUserMessages: 1, totalAssistantMessages: 2 });
  expect(stats.modelStats.map((model) => [model.modelId, model.totalInputTokens])).toEqual([
    ['a', 2],
    ['silent', 0],
    ['composer', 2],
  ]);
});

test('a multi-model dialog that cannot be loaded fails', async () => {
  await expect(calculateMultiDialogStats('d')).rejects.toThrow('loadMultiDialog adapter is required');
  await expect(calculateMultiDialogStats('d', { loadMultiDialog: async () => null })).rejects.toThrow(
    'Multi-dialog not found: d',
  );
});

test('a thread counts a file by its stored tokens alone', async () => {
  const asked = {
    role: 'user',
    text: '1234',
    files: [{ filename: 'a.pdf', token_count: 10 }],
    fileContents: [{ text: 'x'.repeat(40), metadata: { source: 'uploads/a.pdf' } }],
  };
  const stats = await calculateMultiDialogStats('d', {
    loadMultiDialog: async () => ({ modelConversations: [{ modelId: 'a', modelName: 'A', messages: [asked] }] }),
  });
  expect(stats).toMatchObject({ totalFiles: 1, modelStats: [{ totalInputTokens: 11 }] });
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
