import { expect, it } from 'vitest';
import {
  buildToolActivityHeaderSummary,
  resolveToolActivityKind,
  toolActivityLabel,
  toolActivityTitleKey,
} from './activityKinds';
import { formatToolActivityDuration } from './formatToolActivityDuration';

it.each([
  [' Web_Search ', 'web', 'web', 'Web Search'],
  ['knowledge_base_memory', 'knowledgebase', 'knowledgebase', 'knowledge base memory'],
  ['list_memories', 'memory', 'memoryRead', 'list memories'],
  ['create_memory', 'memory', 'memoryWrite', 'create memory'],
  ['email_document', 'document', 'document', 'email document'],
  ['fan_out', 'subagent', 'subagent', 'fan out'],
  ['ask_user', 'other', 'other', 'Clarifying questions'],
  ['constructor', 'other', 'other', 'constructor'],
  ['_-', 'other', 'other', 'tool'],
])('names the tool %j', (name, kind, titleKey, label) => {
  const found = [resolveToolActivityKind(name), toolActivityTitleKey(kind, name), toolActivityLabel(name)];
  expect(found).toEqual([kind, titleKey, label]);
});

it('hints at the first four distinct kinds', () => {
  const rows = ['web', 'thinking', 'web', 'webget', 'memory', 'image', 'email'].map((kind) => ({ kind }));
  expect(buildToolActivityHeaderSummary(rows)).toBe('search · web · memory · image');
});

it.each([
  [450, '450ms'],
  [999.6, '1000ms'],
  [1500, '1.5s'],
  [119_600, '2m 0s'],
  [125_000, '2m 5s'],
  [0, ''],
  [-1, ''],
  [Infinity, ''],
])('writes %d ms as %j', (ms, text) => expect(formatToolActivityDuration(ms)).toBe(text));
