import { expect, test } from 'vitest';
import { buildMessageRows } from './buildMessageRows';
import { beginsInPlace, getMessageListBottomInset, shouldRevealNewRows, shouldShowScrollToBottom } from './scrollRules';

test.each([
  { situation: 'before the first layout', layout: 0, content: 5000, offset: 0, shows: false },
  { situation: 'content 50 taller, pulled far down', layout: 600, content: 650, offset: -200, shows: false },
  { situation: 'content 51 taller, pulled far down', layout: 600, content: 651, offset: -200, shows: true },
  { situation: '150 above the end', layout: 600, content: 2000, offset: 1250, shows: false },
  { situation: '151 above the end', layout: 600, content: 2000, offset: 1249, shows: true },
])('the scroll button, $situation: $shows', ({ layout, content, offset, shows }) => {
  expect(shouldShowScrollToBottom(layout, content, offset)).toBe(shows);
});

test('the room that the button takes never hides it again', () => {
  expect([getMessageListBottomInset(false), getMessageListBottomInset(true)]).toEqual([0, 64]);
  expect(shouldShowScrollToBottom(600 - getMessageListBottomInset(true), 2000, 1249)).toBe(true);
});

test.each([
  { added: ['user'], isStreaming: false, isFar: true, reveals: true },
  { added: ['user', 'assistant'], isStreaming: true, isFar: true, reveals: true },
  { added: ['assistant'], isStreaming: true, isFar: false, reveals: true },
  { added: ['assistant'], isStreaming: true, isFar: true, reveals: false },
  { added: ['user', 'assistant'], isStreaming: false, isFar: true, reveals: false },
  { added: ['user', 'assistant'], isStreaming: false, isFar: false, reveals: true },
  { added: ['assistant'], isStreaming: false, isFar: false, reveals: false },
  { added: [], isStreaming: true, isFar: false, reveals: false },
] as const)(
  '$added added, streaming $isStreaming, far up $isFar: $reveals',
  ({ added, isStreaming, isFar, reveals }) => {
    const rows = buildMessageRows({ messages: added.map((role) => ({ role, content: '' })), isStreaming });
    expect(shouldRevealNewRows(rows, isFar)).toBe(reveals);
  },
);

test.each([
  { situation: 'a regeneration', content: '', wasStreaming: false, begins: true },
  { situation: 'its next drawing', content: '', wasStreaming: true, begins: false },
  { situation: 'a resumed answer that is being read', content: 'Half', wasStreaming: false, begins: false },
])('$situation begins in place: $begins', ({ content, wasStreaming, begins }) => {
  const rowsOf = (isStreaming: boolean) =>
    buildMessageRows({ messages: [{ role: 'assistant', content }], isStreaming });
  expect(beginsInPlace(rowsOf(true), rowsOf(wasStreaming))).toBe(begins);
});
