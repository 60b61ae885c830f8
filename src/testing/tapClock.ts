import { act, createEvent, fireEvent, screen } from '@testing-library/react';
import { afterAll, beforeAll, beforeEach, vi } from 'vitest';

let start = 0;

/** Fakes the time between the taps of a test file. Each test begins long after the last tap of the one before. */
export function fakeTapClock(): void {
  beforeAll(() => void vi.useFakeTimers({ toFake: ['performance', 'Date', 'setTimeout', 'clearTimeout'] }));
  beforeEach(() => {
    vi.advanceTimersByTime(60_000);
    start = performance.now() + 10_000;
  });
  afterAll(() => void vi.useRealTimers());
}

/** Lets time pass until `at` milliseconds after the test's start. */
export function passUntil(at: number): void {
  act(() => void vi.advanceTimersByTime(start + at - performance.now()));
}

/** A click as a browser reports it, `at` milliseconds after the test's start. */
export function tapAt(at: number, name: string | RegExp, click: Partial<PointerEvent> = {}): void {
  passUntil(at);
  const button = screen.getByRole('button', { name });
  const event = createEvent.click(button, { detail: 1, clientX: 100, clientY: 100, ...click });
  Object.defineProperties(event, { timeStamp: { value: start + at }, pointerType: { value: click.pointerType } });
  fireEvent(button, event);
}
