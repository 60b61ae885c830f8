import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useShownTogether } from './useShownTogether';

test('content waits for what would push it away, for some three seconds at most, and stays once it has been shown', () => {
  vi.useFakeTimers();
  const show = (isReady: boolean, isComplete: boolean) =>
    renderHook((props: [boolean, boolean]) => useShownTogether(...props), { initialProps: [isReady, isComplete] });

  const quick = show(true, false);
  expect(quick.result.current).toBe(false);
  quick.rerender([true, true]);
  expect(quick.result.current).toBe(true);
  quick.rerender([true, false]);
  expect(quick.result.current).toBe(true);

  const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));
  const slow = show(false, false);
  pass(5000);
  slow.rerender([true, false]);
  pass(3000);
  expect(slow.result.current).toBe(false);
  pass(600);
  expect(slow.result.current).toBe(true);
});
