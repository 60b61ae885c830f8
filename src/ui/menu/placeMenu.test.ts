import { expect, test } from 'vitest';
import { placeMenu } from './placeMenu';

const bounds = { x: 8, y: 8, width: 384, height: 784 };

test.each([
  ['under its anchor', { x: 20, y: 100, height: 40 }, 'start', { left: 20, top: 144 }],
  ['at its trailing edge', { x: 300, y: 100, height: 40 }, 'end', { left: 140, top: 144 }],
  ['above it near the bottom', { x: 20, y: 700, height: 40 }, 'start', { left: 20, top: 396 }],
  ['inside the right edge', { x: 350, y: 100, height: 40 }, 'start', { left: 192, top: 144 }],
  ['inside the left edge', { x: 0, y: 100, height: 40 }, 'end', { left: 8, top: 144 }],
  ['over an anchor taller than the window', { x: 20, y: -200, height: 1400 }, 'start', { left: 20, top: 492 }],
] as const)('a menu stands %s', (_, anchor, align, place) => {
  expect(placeMenu({ ...anchor, width: 40 }, { width: 200, height: 300 }, bounds, align)).toEqual(place);
});
