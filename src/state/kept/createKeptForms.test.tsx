import { setImmediate as settle } from 'node:timers/promises';
import { act, cleanup, renderHook } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { asText } from '@/core/values/narrow';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { useMissedFailures } from '@/ui/missedFailures';
import { createKeptForms } from './createKeptForms';

beforeEach(() => runSessionEndCleanups());

/** What the app holds after a start. */
const startApp = (readStored?: () => Promise<unknown>) =>
  createKeptForms({
    readStored,
    prefix: deviceKeyPrefixes.ticketForm,
    read: ({ text }) => ({ text: asText(text) ?? '' }),
    isWorthKeeping: ({ text }) => text !== '',
  });
type App = ReturnType<typeof startApp>;

async function openScreen(app: App) {
  const { result } = renderHook(() => app.useForms());
  await act(() => settle());
  return { textOf: (name: string) => result.current.get(name)?.text };
}
const type = (app: App, name: string, text: string) => act(() => app.change(name, { text }));
const leaveApp = () => act(() => (fakeAppState.change('background'), settle()));
const textAfterStart = async (name: string) => (await openScreen(startApp())).textOf(name);

test('each form is there after the screen was left and after a restart, until it ends', async () => {
  const app = startApp();
  await openScreen(app);
  type(app, 'bug', 'Pins vanish');
  type(app, 'feature', 'More pins');
  cleanup();
  const { textOf } = await openScreen(app);
  expect([textOf('bug'), textOf('feature')]).toEqual(['Pins vanish', 'More pins']);

  await leaveApp();
  expect(await textAfterStart('bug')).toBe('Pins vanish');
  act(() => app.end('bug', app.get('bug')!));
  expect([await textAfterStart('bug'), await textAfterStart('feature')]).toEqual([undefined, 'More pins']);
});

test('what is typed before the device has answered stays', async () => {
  const before = startApp();
  type(before, 'bug', 'Older');
  await leaveApp();

  const app = startApp();
  const opening = openScreen(app);
  type(app, 'bug', 'Newer');
  expect((await opening).textOf('bug')).toBe('Newer');
});

test('a text goes on in the browser tab where the user does, and is replaced only by what continues it', async () => {
  const tabs = [startApp(), startApp()] as const;
  async function textsAfter(...typed: [tab: 0 | 1, text: string][]) {
    for (const [tab, text] of typed) type(tabs[tab], 'bug', text);
    await leaveApp();
    for (const tab of tabs) await tab.load();
    return tabs.map((tab) => tab.get('bug')?.text);
  }
  expect(await textsAfter([0, 'one'])).toEqual(['one', 'one']);
  expect(await textsAfter([1, 'one, two'])).toEqual(['one, two', 'one, two']);
  expect(await textsAfter([0, 'one, two, three'])).toEqual(['one, two, three', 'one, two, three']);
  expect(await textsAfter([0, 'here'], [1, 'there'])).toEqual(['here', 'there']);
  expect(await textsAfter([1, 'there, too'])).toEqual(['here', 'there, too']);
});

test('a text that is sent in one browser tab ends in another that has read it', async () => {
  const [typing, reading] = [startApp(), startApp()];
  type(typing, 'bug', 'Pins vanish');
  await leaveApp();
  await reading.load();
  expect(reading.get('bug')?.text).toBe('Pins vanish');
  typing.end('bug', typing.get('bug')!);
  await reading.load();
  expect(reading.get('bug')).toBeUndefined();
});

test('a text that goes on after it was sent is taken up by a tab that still reads what is stored', async () => {
  const typing = startApp();
  const reading: App = startApp(async () => {
    await reading.load();
    return new Promise(() => {});
  });
  type(typing, 'bug', 'one');
  await leaveApp();
  await reading.load();
  typing.end('bug', typing.get('bug')!);
  await reading.load();
  type(typing, 'bug', 'one, two');
  await leaveApp();
  await reading.load();
  expect(reading.get('bug')?.text).toBe('one, two');
});

test('a full device says so once, and keeps the text as soon as there is room', async () => {
  const app = startApp();
  fakeKeyValueStore.before = (operation) => {
    if (operation === 'set') throw new Error('Quota exceeded');
  };
  for (const text of ['P', 'Pi']) {
    type(app, 'bug', text);
    await leaveApp();
  }
  expect(useMissedFailures.getState().failures).toHaveLength(1);
  expect(app.get('bug')?.text).toBe('Pi');

  fakeKeyValueStore.before = () => undefined;
  await leaveApp();
  expect(await textAfterStart('bug')).toBe('Pi');
});

test('a sign-out empties the memory but not the device, which a send that ends later does', async () => {
  const app = startApp();
  type(app, 'bug', 'Pins vanish');
  const sent = app.get('bug')!;
  await runSessionEndCleanups();
  await settle();
  expect([app.get('bug'), fakeKeyValueStore.entries.size]).toEqual([undefined, 1]);
  act(() => app.end('bug', sent));
  await settle();
  expect(fakeKeyValueStore.entries.size).toBe(0);
});
