import { expect, test } from 'vitest';
import { calculateMultiDialogStats } from './calculateMultiDialogStats';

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
