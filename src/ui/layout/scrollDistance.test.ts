import { expect, test } from 'vitest';
import { scrollDistance } from './scrollDistance';

const ROOM = { top: 100, bottom: 500 };

test.each([
  ['in sight', { top: 100, bottom: 500 }, 0],
  ['above', { top: 40, bottom: 90 }, -60],
  ['below', { top: 490, bottom: 530 }, 30],
  ['below and too long for the room', { top: 300, bottom: 900 }, 200],
])('a part %s', (_, part, distance) => {
  expect(scrollDistance(part, ROOM)).toBe(distance);
});
