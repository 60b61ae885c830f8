import { expect, test } from 'vitest';
import { findDropTargetId, resolveDrop, type DropTarget } from './dropTargets';
import { stepRowGesture, type RowGestureEvent, type RowGesturePhase } from './rowGesture';

const EVENTS: Record<string, RowGestureEvent> = {
  touch: { type: 'touch' },
  click: { type: 'click' },
  rest: { type: 'rest' },
  move5: { type: 'move', distance: 5, y: 0 },
  move6: { type: 'move', distance: 6, y: 0 },
  release: { type: 'release', y: 0 },
  cancel: { type: 'cancel' },
};

test.each([
  ['touch move5 release', ''],
  ['touch move6 rest move6 release', ''],
  ['touch rest move5 release', 'vibrate openMenu'],
  ['touch rest cancel release', 'vibrate'],
  ['touch rest move6 move5 release', 'vibrate beginDrag updateDrag updateDrag drop'],
  ['touch rest move6 cancel move6 release', 'vibrate beginDrag updateDrag cancelDrag'],
  ['click move5 release', ''],
  ['click move6 rest release', 'beginDrag updateDrag drop'],
])('the gesture "%s" does "%s"', (gesture, expected) => {
  let phase: RowGesturePhase = 'idle';
  const effects = gesture.split(' ').flatMap((name) => {
    const next = stepRowGesture(phase, EVENTS[name]!);
    phase = next.phase;
    return next.effects;
  });
  expect([effects.join(' '), phase]).toEqual([expected, 'idle']);
});

const targets = new Map<string, DropTarget>([
  ['half-hidden', { type: 'folder', folderId: 'a', y: 80, height: 48 }],
  ['next', { type: 'folder', folderId: 'b', y: 128, height: 48 }],
  ['unfiled', { type: 'unfoldered', y: 200, height: 40 }],
  ['other', { type: 'section', y: 300, height: 40 }],
]);

test.each([
  [90, undefined],
  [128, { folderId: 'a' }],
  [176, { folderId: 'b' }],
  [177, undefined],
  [200, { folderId: null }],
  [310, undefined],
])('in a list whose frame starts at 100, a drop at %i gives %j', (y, drop) => {
  expect(resolveDrop(targets.get(findDropTargetId(targets, { y: 100, height: 500 }, y) ?? ''))).toEqual(drop);
});
