import { expect, test } from 'vitest';
import { keyboardOverlap } from './keyboardOverlap';

test.each([
  ['no keyboard', { height: 844 }, [0, 0]],
  ['a height in fractions of a point', { height: 843.4 }, [0, 0]],
  ['a bar that has just made room', { height: 894 }, [0, 0]],
  ['a keyboard', { height: 508 }, [0, 336]],
  ['a keyboard, the page shifted up for a field', { height: 508, offsetTop: 200 }, [200, 136]],
  ['a keyboard, the page pulled beyond its start', { height: 508, offsetTop: -30 }, [0, 336]],
  ['a zoomed page, scrolled', { height: 422, scale: 2, offsetTop: 300 }, [0, 0]],
  ['a keyboard over a zoomed page', { height: 254, scale: 2, offsetTop: 590 }, [336, 0]],
] as const)('%s', (_name, viewport, [above, below]) => {
  expect(keyboardOverlap(844, { offsetTop: 0, scale: 1, ...viewport })).toEqual({ above, below });
});
