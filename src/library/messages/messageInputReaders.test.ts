import { expect, test } from 'vitest';
import type { ChatMessage } from '@/core/messages/types';
import { estimateUserMessageInputTokens, readMessageModelId } from './messageInputReaders';

test('the input tokens add up the text and every kind of file', () => {
  const message = {
    role: 'user',
    content: '',
    originalContent: '123456789',
    files: [{ token_count: 10 }, { token_count: 'many' }],
    fileContents: [{ text: '12345', metadata: { token_count: 0 } }, { metadata: { token_count: 100 } }],
    file: { token_count: 1000 },
  };
  expect(estimateUserMessageInputTokens(message as unknown as ChatMessage)).toBe(1115);
});

test('a blank model id gives way to the one in the metadata', () => {
  const model = { id: ' ', name: '' };
  expect(readMessageModelId({ role: 'assistant', content: '', model, metadata: { modelId: ' nova ' } })).toBe('nova');
});
