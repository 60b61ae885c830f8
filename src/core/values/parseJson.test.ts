import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { requireJson } from './parseJson';

/** As on the phones' engine, when it finds the whole text too deep. */
function readDeep(text: string): unknown {
  vi.spyOn(JSON, 'parse').mockImplementationOnce(() => {
    throw new RangeError('Maximum nesting level in JSON parser exceeded');
  });
  return requireJson(text);
}

test('reads what the built-in parser reads', () => {
  fc.assert(
    fc.property(fc.jsonValue(), (value) => {
      const text = JSON.stringify(value, null, 1);
      expect(readDeep(text)).toEqual(JSON.parse(text));
    }),
  );
});

test('reads a document that is deeper than any call stack', () => {
  const depth = 50_000;
  let node = readDeep(`${'{"responses":['.repeat(depth)}{}${']}'.repeat(depth)}`) as { responses?: never[] };
  for (let level = 0; level < depth; level++) node = node.responses![0]!;
  expect(node).toEqual({});
});

test.each(['[1', '[1]]', '{"a":"b}', '{"a":nul}', '[1] 2'])('refuses %s', (text) => {
  expect(() => readDeep(text)).toThrow(SyntaxError);
});
