import { expect, test } from 'vitest';
import type { MentionItem } from '@/core/mentions/types';
import { buildDeterministicFallbackTitle } from './buildDeterministicFallbackTitle';
import { getRecentTitles, normalizeGeneratedTitle } from './generatedTitles';
import { stripPastedContentTagFromTitle } from './titleText';

test.each([
  ['Please can you plan my trip? It starts soon.', 'Plan my trip'],
  ['draw', 'Draw'],
  ['make it', 'Conversation'],
  ['<PBKDF2>abc</PBKDF2>', 'Conversation'],
  ['<Internal_Tool>a\nb</internal_tool>[pasted-content-1]<b>is\n1</b> < 2', 'Is 1 < 2'],
  ['...and then', '...and then'],
  ['X'.repeat(150), `${'X'.repeat(97)}...`],
  [`${'X'.repeat(96)} fit over`, `${'X'.repeat(96)} fit...`],
])('the fallback title of %j', (text, title) => {
  expect(buildDeterministicFallbackTitle(text)).toBe(title);
});

test('mentions are left out of a title, whatever characters they hold', () => {
  const mention = { namespace: 'chats', title: 'C++ (v1.0)', data: {} } as MentionItem;
  expect(buildDeterministicFallbackTitle('@C++ (v1.0)  sum up @C++ (v1.0) now', [mention])).toBe('Sum up now');
});

test.each([
  ['"A  good\ntitle!?"', 'A good title'],
  ['ab', undefined],
  ['"`\'"', undefined],
  ['Generating #3', undefined],
  ['New conversation.', undefined],
  ['Neue Konversation', 'Neue Konversation'],
  ['x'.repeat(101), undefined],
])('the generated title %j', (text, title) => {
  expect(normalizeGeneratedTitle(text)).toBe(title);
});

test.each([
  ['[Pasted-Content-12] Notes ', 'Notes'],
  ['[pasted-content-1]', 'Conversation'],
  [' Untouched ', ' Untouched '],
])('%j without its tags is %j', (title, stripped) => {
  expect(stripPastedContentTagFromTitle(title)).toBe(stripped);
});

test('recent titles are the last ten real ones of other conversations', () => {
  const titles = [...'abcdefghijkl'.split(''), 'New Conversation', 'Generating #1', ''];
  expect(
    getRecentTitles(
      titles.map((title) => ({ id: title, title })),
      'k',
    ).join(''),
  ).toBe('bcdefghijl');
});
