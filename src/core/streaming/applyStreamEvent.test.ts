import { expect, test } from 'vitest';
import { applyStreamEvent } from './applyStreamEvent';

const before = { status: 'streaming', currentText: 'Hello', streamRevision: 7, assistantTurnRevision: 1 };
const apply = (type: string, data: unknown) =>
  applyStreamEvent(before, type, typeof data === 'string' ? data : JSON.stringify(data));

test.each<[string, string, unknown, string, number]>([
  ['a delta may lower the revision', 'text-delta', { text: '!', streamRevision: 3 }, 'Hello!', 3],
  ['a bare delta', 'text-delta', ' you', 'Hello you', 7],
  ['an older snapshot', 'state-update', { currentText: 'Hel', streamRevision: 3 }, 'Hello', 7],
  ['a snapshot that differs', 'message', { currentAssistantMessage: 'Hi', streamRevision: 9 }, 'Hi', 9],
  ['a restarted answer', 'snapshot', { status: 'streaming', currentText: '' }, '', 7],
  ['an end without text', 'snapshot', { status: 'completed', currentText: '' }, 'Hello', 7],
  ['a new turn', 'state-update', { status: 'completed', assistantTurnRevision: 2 }, '', 7],
])('%s', (_, type, data, currentText, streamRevision) => {
  expect(apply(type, data).state).toMatchObject({ currentText, streamRevision });
});

test.each<[string, unknown, number]>([
  ['text-delta', { text: '', streamRevision: 9 }, 9],
  ['text-delta', '{broken', 7],
  ['snapshot', { live: false, currentText: 'old', streamRevision: 12 }, 12],
  ['state-update', 'null', 7],
  ['ping', { currentText: 'x' }, 7],
])('%s with %j leaves the state and reports revision %i', (type, data, streamRevision) => {
  expect(apply(type, data)).toMatchObject({ state: before, skipStateUpdate: true, terminal: false, streamRevision });
});
