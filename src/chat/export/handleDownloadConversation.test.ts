import { extractText } from 'unpdf';
import { expect, test } from 'vitest';
import { screenState } from '@/chat/state/screenState';
import { normalizeConversationFromIndex } from '@/core/conversations/normalizeConversationFromIndex';
import type { ChatMessage } from '@/core/messages/types';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { fakeFileSharing } from '@/platform/files/fileSharing.fake';
import { handleDownloadConversation } from './handleDownloadConversation';
import { sanitizeFileName, toPdfPieces } from './pdfText';

const conversation = { ...normalizeConversationFromIndex({ id: 'c', title: 'Trip' })!, plugins: ['websearch'] };
const messages: ChatMessage[] = [
  { role: 'user', content: 'Größe → 5 € 🥧 “gut”…' },
  { role: 'user', content: 'Hidden result', metadata: { isInternalToolResult: true } },
  {
    role: 'assistant',
    content: '<think>Hidden plan</think>```tool\na: <think>\n```\n**Run**\n```python\nprint(1)\n```<think></think>',
  },
  { role: 'assistant', content: Array.from({ length: 70 }, (_, line) => `Line ${line}`).join('\n') },
];

test('two quick presses share one PDF, whose three pages hold what the chat shows', async () => {
  await Promise.all([1, 2].map(() => handleDownloadConversation(conversation, messages)));
  expect(fakeFileSharing.shared).toHaveLength(1);
  expect(screenState().notice).toBeNull();

  const [bytes] = fakeCacheFiles.contents.values();
  const { text: pages } = await extractText(new Uint8Array(bytes as Uint8Array));
  expect(pages.map((page) => /^Talvenor\n.*\nTalvenor (Page \d)$/s.exec(page)?.[1])).toEqual([
    'Page 1',
    'Page 2',
    'Page 3',
  ]);
  expect(pages[0]).toContain(
    'Plugins: websearch\nUser\nGröße ? 5 € ? “gut”…\nAssistant\na: <think>\nRun\nprint(1)\nAssistant',
  );
  expect(pages.join('\n').match(/^Line \d+$/gm)).toHaveLength(70);
});

test.each([
  ['<think>Hidden</think>\n\nA\n```js\n```\n\n', ['A\n']],
  ['A<tool_call name="b">c</tool_call><<<internal_tool_response>>>d<<</internal_tool_response>>>', ['A']],
  ['```tool\na: 1\n```\n```tool\nb: 2\n```\nC', ['a: 1', '\n', 'b: 2', '\nC']],
  ['```npm install\n```\nA', ['npm install', '\nA']],
  [`\`\`\`py\n${'  a = 1\n'.repeat(300)}  b`, [`\`\`\`py\n${'  a = 1\n'.repeat(300)}  b`]],
])('what a PDF holds of %j', (answer, texts) => {
  expect(toPdfPieces(answer).map(({ text }) => text)).toEqual(texts);
});

test('a device without a share sheet or without room says so', async () => {
  fakeFileSharing.available = false;
  await handleDownloadConversation(conversation, messages);
  expect(screenState().notice).toBe('Sharing is not available on this device');

  fakeCacheFiles.diskFull = true;
  await handleDownloadConversation(conversation, messages);
  expect(screenState().notice).toMatch(/space|full/i);
});

test.each([
  [' My Chat  Notes ', 'my_chat_notes.pdf'],
  ['', 'conversation.pdf'],
  ['../a\\b\u0000', '.._a_b_.pdf'],
  ['🥧'.repeat(500), `${'🥧'.repeat(60)}.pdf`],
])('the file name for title %#', (title, name) => {
  expect(sanitizeFileName(title)).toBe(name);
});
