import { expect, test } from 'vitest';
import { NOT_ZOOMED, panBy, zoomBy } from './zoomRules';

const box = { width: 400, height: 200 };

test('the point under the fingers stays put, and the picture never leaves its box', () => {
  const corner = zoomBy(NOT_ZOOMED, 2, box, { x: 0, y: 0 });
  expect(corner).toEqual({ scale: 2, x: 200, y: 100 });
  expect(panBy(corner, { x: 50, y: -999 }, box)).toEqual({ scale: 2, x: 200, y: -100 });
  expect(zoomBy(corner, 99, box).scale).toBe(4);
  expect(zoomBy(corner, 0.1, box)).toEqual(NOT_ZOOMED);
});
