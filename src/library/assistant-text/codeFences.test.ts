import { expect, it } from 'vitest';
import { HOSTILE_LIMIT_MS, HOSTILE_UNITS, processorMsForHostile } from '@/core/assistant-text/hostileAnswers.fixtures';
import {
  normalizeCodeFenceNewlines,
  stripLeadingBracketArtifactsOutsideFences,
  transformOutsideFencedCodeBlocks,
} from './codeFences';
import { stripOrphanFenceSwallowingProse } from './orphanFences';
import { stripLeadingSynthesisEchoLine, stripToolMarkerFenceGlue } from './toolMarkerGlue';

it.each([
  ['```js\na\n```Then this.', '```js\na\n```\nThen this.'],
  [`\`\`\`\na\n   \`\`\`${'x'.repeat(25)}`, `\`\`\`\na\n   \`\`\`\n${'x'.repeat(25)}`],
  ['```\na\n``` ```\nb\n```C', '```\na\n```\n ```\nb\n```\nC'],
])('moves prose off the closing fence of %j', (text, repaired) => {
  expect(normalizeCodeFenceNewlines(text)).toBe(repaired);
});

it.each([
  '```md\n```python\na\n```',
  '````\n```Inner one\n````',
  '```\n    ```Deep one',
  'a ```b\n```Opens',
  '> ```py\n> a\n> ```\n',
])('leaves %j alone', (text) => expect(normalizeCodeFenceNewlines(text)).toBe(text));

it('transforms each stretch outside code as one text', () => {
  const text = 'a\nb\n ````\n```\nc\n````x\nd';
  expect(transformOutsideFencedCodeBlocks(text, (outside) => `<${outside}>`)).toBe('<a\nb>\n ````\n```\nc\n````x\n<d>');
  expect(stripLeadingBracketArtifactsOutsideFences('] \na\n] b\n```\n]\n```')).toBe('a\nb\n```\n]\n```');
});

it.each([
  ['A.\n```json\nBased on it', 'A.\nBased on it'],
  ['```\na\n```\n```\nThis is **really** the answer', '```\na\n```\nThis is **really** the answer'],
  ['```a\nx\n```b\n  | a table row | follows |', '```a\nx\n  | a table row | follows |'],
  ['```js\nconst stillCode = compute(1, 2);', '```js\nconst stillCode = compute(1, 2);'],
  ['```\n# Short', '```\n# Short'],
])('frees only prose from the unclosed fence of %j', (text, freed) => {
  expect(stripOrphanFenceSwallowingProse(text)).toBe(freed);
});

it.each([
  ['[tool_executed: a]```\nB', '[tool_executed: a]\nB'],
  ['[TOOL_EXECUTED: a]\n ``` \nB', '[TOOL_EXECUTED: a]\nB'],
  ['[TOOL_EXECUTED: a]\n\n\nB [tool_executed: c]\n\nD', '[TOOL_EXECUTED: a]\nB [tool_executed: c]\n\nD'],
  ['[TOOL_EXECUTED: a]\nweather bern\n\nBased on this', '[TOOL_EXECUTED: a]\nBased on this'],
])('cleans around the markers of %j', (text, cleaned) => expect(stripToolMarkerFenceGlue(text)).toBe(cleaned));

it('drops an echo line only when it is short, lower-case and followed by an answer', () => {
  expect(stripLeadingSynthesisEchoLine('two words\r\n\r\nHere is it')).toBe('Here is it');
  const kept = [
    'Two Words\nHere is it',
    'a b c d e\n1. It',
    'a: b\nHere is it',
    '# a\nHere is it',
    'two words\nSo',
    '',
  ];
  expect(kept.map(stripLeadingSynthesisEchoLine)).toEqual(kept);
});

it.each(HOSTILE_UNITS)('looks for orphan fences quickly in thousands of %j', { timeout: 30_000 }, (unit) => {
  expect(processorMsForHostile(unit, stripOrphanFenceSwallowingProse)).toBeLessThan(HOSTILE_LIMIT_MS);
});
