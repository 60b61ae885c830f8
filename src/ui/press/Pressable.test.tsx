import { render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeTapClock, passUntil, tapAt } from '@/testing/tapClock';
import { ignoreTapsBriefly } from './doubleTapGuard';
import { Pressable, type PressableProps } from './Pressable';

const presses: string[] = [];

function Controls({ names, ...props }: PressableProps & { names: string[] }) {
  return names.map((name) => (
    <Pressable key={name} role="button" aria-label={name} onPress={() => presses.push(name)} {...props} />
  ));
}

fakeTapClock();
beforeEach(() => void (presses.length = 0));

test.each<[string, number, Partial<PointerEvent>, boolean]>([
  ['120 ms later', 120, {}, false],
  ['400 ms later by a shaking hand', 400, { clientX: 120, clientY: 80 }, false],
  ['600 ms later', 600, {}, true],
  ['elsewhere', 250, { clientY: 150 }, true],
  ['as the second click of a mouse', 120, { pointerType: 'mouse', detail: 2 }, false],
  ['as a click of its own', 120, { pointerType: 'mouse', detail: 1 }, true],
  ['by a key, a screen reader or a script', 120, { detail: 0, clientX: 0, clientY: 0 }, true],
])('whether the "Yes" that follows "Delete" takes a press %s', (_case, at, click, isTaken) => {
  const { rerender } = render(<Controls names={['Delete']} />);
  tapAt(0, 'Delete');
  rerender(<Controls names={['Yes']} />);
  tapAt(at, 'Yes', click);
  expect(presses).toEqual(isTaken ? ['Delete', 'Yes'] : ['Delete']);
});

test('right after a back arrow, only another back arrow takes the next tap', () => {
  const { rerender } = render(<Controls names={['Back to the list']} repeats="back" />);
  tapAt(0, 'Back to the list');
  rerender(<Controls names={['Back to the section']} repeats="back" />);
  tapAt(150, 'Back to the section');
  rerender(<Controls names={['Show the menu']} />);
  tapAt(300, 'Show the menu');
  rerender(<Controls names={['Switch it on']} repeats />);
  tapAt(450, 'Switch it on');
  expect(presses).toEqual(['Back to the list', 'Back to the section']);
});

test('a control takes one tap of a double tap, and with `repeats` each tap', () => {
  const { rerender } = render(<Controls names={['Open']} />);
  tapAt(0, 'Open');
  tapAt(200, 'Open');
  rerender(<Controls names={['Next']} repeats />);
  for (const at of [1000, 1150, 1300]) tapAt(at, 'Next');
  expect(presses).toEqual(['Open', 'Next', 'Next', 'Next']);
});

test('a button that has just ended its work ignores a tap, which was meant for what it showed before', () => {
  const { rerender } = render(<Controls names={['Retry']} />);
  tapAt(0, 'Retry');
  rerender(<Controls names={['Retry']} aria-busy disabled />);
  passUntil(1000);
  rerender(<Controls names={['Retry']} />);
  tapAt(1100, 'Retry');
  expect(presses).toEqual(['Retry']);
  tapAt(1700, 'Retry');
  expect(presses).toEqual(['Retry', 'Retry']);
});

test('taps are heard again soon after the drawer has closed, also when the clock is set back meanwhile', () => {
  render(<Controls names={['Send']} />);
  passUntil(0);
  ignoreTapsBriefly();
  tapAt(200, 'Send');
  vi.setSystemTime(Date.now() - 3_600_000);
  tapAt(700, 'Send');
  expect(presses).toEqual(['Send']);
});
