import { setImmediate as settle } from 'node:timers/promises';
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { asText } from '@/core/values/narrow';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { seededRandom } from '@/testing/unreliableNetwork';
import { useMissedFailures } from '@/ui/missedFailures';
import { createPersistedForms } from './createPersistedForms';

afterEach(() => runSessionEndCleanups());

/** What the app holds after a start. */
const startApp = (readStored?: () => Promise<unknown>) =>
  createPersistedForms({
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
const end = (app: App, name: string) => act(() => (app.end(name, app.get(name)!), settle()));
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
  await end(app, 'bug');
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

test.each([1, 2, 3])('a text goes on in any browser tab, until it ends in one (seed %i)', async (seed) => {
  const random = seededRandom(seed);
  fakeKeyValueStore.before = () => (random() < 0.5 ? settle() : undefined);
  const tabs = [startApp(settle), startApp(settle), startApp(settle)];
  let text = '';
  for (let visit = 0; visit < 200; visit += 1) {
    const at = Math.floor(random() * tabs.length);
    if (random() < 0.1) tabs[at] = startApp(settle);
    const tab = tabs[at]!;
    await tab.load();
    await settle();
    expect(tab.get('bug')?.text ?? '', `visit ${visit}`).toBe(text);

    if (text && random() < 0.3) {
      tab.end('bug', tab.get('bug')!);
      text = '';
    }
    if (random() < 0.7) {
      text += ` ${visit}`;
      tab.change('bug', { text });
    }
    await tab.load();
  }
});

test('of what is typed in two browser tabs at once, the later text stays', async () => {
  const tabs = [startApp(), startApp()];
  for (const [index, tab] of tabs.entries()) type(tab, 'bug', `${index}`);
  for (const tab of [...tabs, ...tabs]) await tab.load();
  expect(tabs.map((tab) => tab.get('bug')?.text)).toEqual(['1', '1']);
});

test('another browser tab gets what is typed before typing pauses', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const [typing, reading] = [startApp(), startApp()];
  for (const text of ['P', 'Pi', 'Pin', 'Pins']) {
    type(typing, 'bug', text);
    vi.advanceTimersByTime(100);
  }
  await settle();
  await reading.load();
  expect(reading.get('bug')?.text).toBe('Pin');
});

test('a text that is typed on after it was sent also reaches a tab that is still reading what was stored', async () => {
  const typing = startApp();
  const reading: App = startApp(async () => {
    await reading.load();
    return new Promise(() => {});
  });
  type(typing, 'bug', 'one');
  await leaveApp();
  await reading.load();
  await end(typing, 'bug');
  await reading.load();
  type(typing, 'bug', 'one, two');
  await leaveApp();
  await reading.load();
  expect(reading.get('bug')?.text).toBe('one, two');
});

test('a full device says so once while a text is unsaved, and keeps it as soon as there is room', async () => {
  const app = startApp();
  async function typeAndLeave(text: string) {
    type(app, 'bug', text);
    await leaveApp();
    return app.useStore.getState().isDeviceFull;
  }
  await typeAndLeave('P');
  fakeKeyValueStore.before = (operation) => {
    if (operation === 'set') throw new Error('Quota exceeded');
  };
  expect([await typeAndLeave('Pi'), await typeAndLeave('Pin')]).toEqual([true, true]);
  expect(useMissedFailures.getState().failures).toHaveLength(1);
  expect([await typeAndLeave('P'), await typeAndLeave('Pins')]).toEqual([false, true]);

  fakeKeyValueStore.before = () => undefined;
  await leaveApp();
  expect(await textAfterStart('bug')).toBe('Pins');
});

test('a sign-out removes a text from memory only, and a send that ends later also removes it from the device', async () => {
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
