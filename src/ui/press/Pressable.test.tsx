import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Pressable, type PressableProps } from './Pressable';

let start = Date.now();
const presses: string[] = [];

function Controls({ names, ...props }: PressableProps & { names: string[] }) {
  return names.map((name) => (
    <Pressable key={name} role="button" aria-label={name} onPress={() => presses.push(name)} {...props} />
  ));
}

/** A click as a browser reports it, `at` so many milliseconds after the test's start. */
function tap(name: string, at: number, click: Partial<PointerEvent> = {}): void {
  vi.setSystemTime(start + at);
  const button = screen.getByRole('button', { name });
  const event = createEvent.click(button, { detail: 1, clientX: 100, clientY: 100, ...click });
  Object.defineProperties(event, { timeStamp: { value: start + at }, pointerType: { value: click.pointerType } });
  fireEvent(button, event);
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  start += 60_000;
  vi.setSystemTime(start - 10_000);
  presses.length = 0;
});
afterEach(() => vi.useRealTimers());

test.each<[string, number, Partial<PointerEvent>, boolean]>([
  ['120 ms later', 120, {}, false],
  ['400 ms later by a shaking hand', 400, { clientX: 120, clientY: 80 }, false],
  ['600 ms later', 600, {}, true],
  ['elsewhere', 250, { clientY: 150 }, true],
  ['as the second click of a mouse', 120, { pointerType: 'mouse', detail: 2 }, false],
  ['as a click of its own', 120, { pointerType: 'mouse', detail: 1 }, true],
  ['by a key, a screen reader or a script', 120, { detail: 0, clientX: 0, clientY: 0 }, true],
])('after "Delete" the question\'s "Yes", pressed %s', (_case, at, click, isTaken) => {
  const { rerender } = render(<Controls names={['Delete']} />);
  tap('Delete', 0);
  rerender(<Controls names={['Yes']} />);
  tap('Yes', at, click);
  expect(presses).toEqual(isTaken ? ['Delete', 'Yes'] : ['Delete']);
});

test('right after a back arrow, the next tap is taken by another one only', () => {
  const { rerender } = render(<Controls names={['Back to the list']} repeats="back" />);
  tap('Back to the list', 0);
  rerender(<Controls names={['Back to the section']} repeats="back" />);
  tap('Back to the section', 150);
  rerender(<Controls names={['Show the menu']} />);
  tap('Show the menu', 300);
  rerender(<Controls names={['Switch it on']} repeats />);
  tap('Switch it on', 450);
  expect(presses).toEqual(['Back to the list', 'Back to the section']);
});

test('one control takes one tap of two, and each only if it does the same at each press', () => {
  const { rerender } = render(<Controls names={['Open']} />);
  tap('Open', 0);
  tap('Open', 200);
  rerender(<Controls names={['Next']} repeats />);
  for (const at of [1000, 1150, 1300]) tap('Next', at);
  expect(presses).toEqual(['Open', 'Next', 'Next', 'Next']);
});

test('a button that has just ended its work takes no tap that was meant for the time before', () => {
  const { rerender } = render(<Controls names={['Retry']} />);
  tap('Retry', 0);
  rerender(<Controls names={['Retry']} aria-busy disabled />);
  vi.setSystemTime(start + 1000);
  rerender(<Controls names={['Retry']} />);
  tap('Retry', 1100);
  expect(presses).toEqual(['Retry']);
  tap('Retry', 1700);
  expect(presses).toEqual(['Retry', 'Retry']);
});
