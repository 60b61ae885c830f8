import { expect, test } from 'vitest';
import { computeSheetBodyMaxHeight, resolveSheetRelease, resolveSnapPoints } from './sheetGeometry';

test.each([
  { points: ['50%', '78%', '100%'], height: 800, resolved: ['50%', '78%', 764] },
  { points: undefined, height: 800, resolved: ['50%', 764] },
  { points: [300, '100%'], height: 100, resolved: [300, 120] },
  { points: [], height: undefined, resolved: ['50%', '100%'] },
])('$points in a window $height high become $resolved', ({ points, height, resolved }) => {
  expect(resolveSnapPoints(points, height, 24)).toEqual(resolved);
});

test.each([
  [800, 0, 400],
  [2000, 0, 720],
  [800, 320, 120],
])('in a window %d high with %d reserved a body may take %d', (height, reserved, expected) => {
  expect(computeSheetBodyMaxHeight(height, reserved)).toBe(expected);
});

test.each([
  { height: 650, canClose: true, target: 1 },
  { height: 550, canClose: true, target: 0 },
  { height: 360, canClose: true, target: 0 },
  { height: 300, canClose: true, target: 'close' },
  { height: 20, canClose: false, target: 0 },
])('let go at $height (may close: $canClose), a sheet goes to $target', ({ height, canClose, target }) => {
  expect(resolveSheetRelease([400, 800], height, canClose)).toBe(target);
});
