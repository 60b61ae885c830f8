import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { forgetMissedFailures, useMissedFailures } from './missedFailures';
import { useAction } from './useAction';

const FALLBACK = 'common.ui.connectionLost';

afterEach(() => {
  forgetMissedFailures();
  vi.useRealTimers();
});

test('a second call is ignored while the first runs, and its failure is worded', async () => {
  const calls: string[] = [];
  const answers: PromiseWithResolvers<void>[] = [];
  const { result } = renderHook(() =>
    useAction((name: string) => {
      calls.push(name);
      answers.push(Promise.withResolvers<void>());
      return answers.at(-1)!.promise;
    }, FALLBACK),
  );

  // Both taps come before React has rendered the busy button.
  act(() => {
    result.current.run('first');
    result.current.run('second');
  });
  expect(calls).toEqual(['first']);
  expect(result.current).toMatchObject({ busy: true, busyWith: 'first', error: null });

  await act(async () => answers[0]!.reject(new Error('The portal is full.')));
  expect(result.current).toMatchObject({ busy: false, error: 'The portal is full.' });

  act(() => result.current.run('third'));
  expect(result.current).toMatchObject({ busyWith: 'third', error: null });
  await act(async () => answers[1]!.resolve());
  expect(result.current).toMatchObject({ busy: false, error: null });
});

test('an answer that comes at once still ignores the second call, and leaves the action ready', async () => {
  let calls = 0;
  const { result } = renderHook(() =>
    useAction(async () => {
      calls += 1;
      if (calls === 1) throw new Error('Nothing to send.');
    }, FALLBACK),
  );
  const runTwice = async () => {
    result.current.run();
    result.current.run();
  };
  await act(runTwice);
  expect([calls, result.current.busy, result.current.error]).toEqual([1, false, 'Nothing to send.']);
  await act(runTwice);
  expect([calls, result.current.busy, result.current.error]).toEqual([2, false, null]);
});

test('overlapping runs are all sent, and a failure outlives the success of another', async () => {
  const answers: Record<string, PromiseWithResolvers<void>> = {};
  const { result } = renderHook(() =>
    useAction((chat: string) => (answers[chat] = Promise.withResolvers<void>()).promise, FALLBACK, { overlaps: true }),
  );
  act(() => {
    result.current.run('one');
    result.current.run('two');
  });
  await act(async () => answers.one!.reject(new Error('Locked')));
  expect(result.current).toMatchObject({ busy: true, error: 'Locked' });
  await act(async () => answers.two!.resolve());
  expect(result.current).toMatchObject({ busy: false, error: 'Locked' });
  act(() => result.current.run('one'));
  expect(result.current.error).toBeNull();
});

const LOCKED = { what: 'Could not delete the chat', why: 'Locked' };

type Options = Parameters<typeof useAction<void>>[2];

/** Starts an action that fails when `fail` is called. */
function startFailing(options: Options = {}) {
  const answer = Promise.withResolvers<void>();
  const { result, ...hook } = renderHook(
    (changed: Options) =>
      useAction(() => answer.promise, FALLBACK, {
        whatFailed: 'common.frame.missed.chatDeletion',
        ...options,
        ...changed,
      }),
    { initialProps: {} },
  );
  act(() => result.current.run());
  return { ...hook, result, fail: () => act(async () => answer.reject(new Error('Locked'))) };
}
const missed = () => useMissedFailures.getState().failures;

test.each([
  ['a change', {}, [LOCKED]],
  ['a refresh', { mayFailUnseen: true }, []],
])('whether %s that fails after its component has gone is reported', async (_, options, reported) => {
  const { unmount, fail } = startFailing(options);
  unmount();
  await fail();
  expect(missed()).toEqual(reported);
});

test('an error under a closed dialog is reported, and does not come back with the dialog', async () => {
  const { result, rerender, fail } = startFailing();
  rerender({ isShown: false });
  await fail();
  rerender({ isShown: true });
  expect([missed(), result.current.error]).toEqual([[LOCKED], null]);
});

test.each([
  ['during the closing animation is reported', 300, [LOCKED]],
  ['that was read is not', 2000, []],
])('an error %s', async (_, ms, reported) => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const { result, unmount, fail } = startFailing();
  await fail();
  expect([missed(), result.current.error]).toEqual([[], 'Locked']);
  vi.advanceTimersByTime(ms);
  unmount();
  expect(missed()).toEqual(reported);
});

test('nothing that was started before a sign-out is reported after it', async () => {
  const { unmount, fail } = startFailing();
  unmount();
  forgetMissedFailures();
  await fail();
  expect(missed()).toEqual([]);
});

test('work goes on being busy for a screen that is opened again, which starts it no second time', async () => {
  const answer = Promise.withResolvers<void>();
  let calls = 0;
  const openScreen = () =>
    renderHook(() => useAction(() => ((calls += 1), answer.promise), FALLBACK, { workId: 'deployment' }));
  const first = openScreen();
  act(() => first.result.current.run());
  first.unmount();
  const { result } = openScreen();
  expect(result.current.busy).toBe(true);
  act(() => result.current.run());
  await act(async () => answer.resolve());
  expect([calls, result.current.busy]).toEqual([1, false]);
});

test('two screens that are pressed at once start the same work once, and other work beside it', async () => {
  const answer = Promise.withResolvers<void>();
  const calls: string[] = [];
  const openScreen = () =>
    renderHook(() => useAction((id: string) => (calls.push(id), answer.promise), FALLBACK, { workId: (id) => id }));
  const [first, second] = [openScreen().result, openScreen().result];
  act(() => {
    first.current.run('a');
    second.current.run('a');
    second.current.run('b');
  });
  await act(async () => answer.resolve());
  expect(calls).toEqual(['a', 'b']);
  act(() => second.current.run('a'));
  expect(calls).toEqual(['a', 'b', 'a']);
});
