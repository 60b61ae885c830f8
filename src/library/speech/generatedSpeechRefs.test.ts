import { expect, test } from 'vitest';
import type { ChatMessage } from '@/core/messages/types';
import { applyGeneratedSpeechRefToMessages, findMatchingGeneratedSpeechRef } from './generatedSpeechRefs';

const ref = (speechId: string, fields = {}) => ({ speechId, voice: 'nova', model: 'm', ...fields });

test.each([
  [{ speed: 0.3 }, { speed: 0.5 }, true],
  [{ speed: 1.25 }, { speed: 1.3 }, true],
  [{ speed: 1.24 }, { speed: 1.3 }, false],
  [{ speed: 'fast', style: ' ' }, { speed: 1, style: 'neutral' }, true],
  [{ voice: 'Nova' }, {}, false],
])('%j and %j are one voice setting: %s', (stored, asked, isSame) => {
  expect(!!findMatchingGeneratedSpeechRef([ref('1', stored)], ref('2', asked))).toBe(isSame);
});

test('a reference replaces that of its voice setting, deep in a long chat, and copies only the way there', () => {
  const generatedSpeech = [ref('old'), ref('other', { voice: 'ash' })];
  let root: ChatMessage = { role: 'assistant', content: '', nodeId: 'n', generatedSpeech };
  for (let depth = 0; depth < 20_000; depth++) root = { role: 'user', content: '', responses: [root] };
  const aside: ChatMessage = { role: 'user', content: '' };

  const { messages, updated } = applyGeneratedSpeechRefToMessages([root, aside], 'n', ref('new'));
  let leaf = messages[0]!;
  while (leaf.responses) leaf = leaf.responses[0]!;
  expect([updated, leaf.generatedSpeech]).toEqual([true, [generatedSpeech[1], ref('new')]]);
  expect(messages[1]).toBe(aside);
  expect(applyGeneratedSpeechRefToMessages([aside], 'n', ref('new')).updated).toBe(false);
});
