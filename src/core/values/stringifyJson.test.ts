import fc from 'fast-check';
import { expect, test } from 'vitest';
import { stringifyJson } from './stringifyJson';

test('writes what the built-in writer writes', () => {
  const anything = fc.anything({ withDate: true, withBoxedValues: true, withSparseArray: true, withMap: true });
  fc.assert(fc.property(anything, (value) => stringifyJson({ value }) === JSON.stringify({ value })));
});

test('writes a document that is deeper than any call stack', () => {
  const depth = 50_000;
  let node = {};
  for (let level = 0; level < depth; level++) node = { responses: [node] };
  expect(stringifyJson(node)).toBe(`${'{"responses":['.repeat(depth)}{}${']}'.repeat(depth)}`);
});

test('writes a shared value twice and refuses a circular one', () => {
  const shared: Record<string, unknown> = {};
  expect(stringifyJson([shared, shared])).toBe('[{},{}]');
  shared.self = shared;
  expect(() => stringifyJson(shared)).toThrow(TypeError);
});
