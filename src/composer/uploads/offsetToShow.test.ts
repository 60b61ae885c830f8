import { expect, test } from 'vitest';
import { offsetToShow } from './offsetToShow';

test.each([
  ['in view', 100, undefined],
  ['cut off at the start', 90, 66],
  ['cut off at the end', 310, 134],
  ['first', 0, 0],
])('a chip that is %s', (_, x, offset) => {
  expect(offsetToShow({ x, width: 100 }, { x: 100, width: 300 })).toBe(offset);
});
