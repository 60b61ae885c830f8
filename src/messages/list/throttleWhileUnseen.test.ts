import { expect, onTestFinished, test, vi } from 'vitest';
import { throttleWhileUnseen } from './throttleWhileUnseen';

test('changes out of view are reported together and never lost; those in view are reported at once', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  let change = () => {};
  let isUnseen = true;
  const subscribe = (listener: () => void) => {
    change = listener;
    return () => {};
  };
  const onChange = vi.fn<() => void>();
  const unsubscribe = throttleWhileUnseen({ subscribe, get: () => '' }, () => isUnseen).subscribe(onChange);

  change();
  change();
  change();
  expect(onChange).toHaveBeenCalledTimes(1);
  vi.runAllTimers();
  expect(onChange).toHaveBeenCalledTimes(2);

  isUnseen = false;
  change();
  change();
  expect(onChange).toHaveBeenCalledTimes(4);

  isUnseen = true;
  change();
  unsubscribe();
  vi.runAllTimers();
  expect(onChange).toHaveBeenCalledTimes(4);
});
