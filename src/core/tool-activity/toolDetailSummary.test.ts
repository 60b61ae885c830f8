import { expect, it } from 'vitest';
import { isEmptyToolDetailSummary, summarizeToolOutputYaml } from './toolDetailSummary';

const summarize = (fields: string) => summarizeToolOutputYaml(`tool_name: t\n${fields}`);

it.each([
  ['~', '—', false],
  ['" a "', 'a', false],
  ['2024-01-02', '2024-01-02', false],
  ['[1, ~, false]', '1, , false', false],
  ['{ a: 1 }', '{\n  "a": 1\n}', true],
  ['&self { a: *self }', '[object Object]', true],
  [`${'x'.repeat(599)} ${'y'.repeat(100)}`, `${'x'.repeat(599)}…`, false],
])('shows the field value %#', (yaml, value, isStructured) => {
  expect(summarize(`blank: ""\nkey: ${yaml}`)?.input).toEqual([{ key: 'key', value, isStructured }]);
});

it.each([
  ['output: { rows: 2 }', { output: [{ key: 'rows', value: '2', isStructured: false }] }],
  ['result: 0\nerror: " No "', { outputText: '0', error: 'No' }],
  ['output:\nresult: unread', {}],
])('shows the result of %j', (yaml, shown) => {
  expect(summarize(yaml)).toEqual({ toolName: 't', input: [], output: [], ...shown });
});

it('knows when there is nothing to show', () => {
  const summaries = [summarize(''), summarize('a: ['), summarizeToolOutputYaml(''), summarize('error: No')];
  expect(summaries.map(isEmptyToolDetailSummary)).toEqual([true, true, true, false]);
});

it('shows the true beginning of a value that aliases blow up to a trillion items', () => {
  const levels = Array.from({ length: 40 }, (_, n) => `k${n + 1}: &k${n + 1} [*k${n}, *k${n}]`);
  const fields = summarize(['k0: &k0 [a]', ...levels].join('\n'))?.input;
  const double = (depth: number): unknown => (depth === 0 ? ['a'] : [double(depth - 1), double(depth - 1)]);
  expect(fields).toHaveLength(41);
  expect(fields?.[8]?.value).toBe(`${JSON.stringify(double(8), null, 2).slice(0, 600).trimEnd()}…`);
});
