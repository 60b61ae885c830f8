import { expect, it } from 'vitest';
import { resolveSelectedEntryId } from './resolveSelectedEntryId';

it.each([
  [['a', 'b'], 'b', 'b'],
  [['a', 'b'], 'gone', 'a'],
  [['a', 'b'], null, 'a'],
  [[], 'b', null],
])('of %j, with %s chosen, shows %s', (ids, chosen, shown) => {
  expect(resolveSelectedEntryId(ids, chosen)).toBe(shown);
});
