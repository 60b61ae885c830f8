import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { useSettings } from '@/api/sharedQueries';
import { resolvePinState } from '@/core/tools/toolPins';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { fakeStoreListeners } from '@/platform/keyValueStore/keyValueStore.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { useToolAccess } from './useToolAccess';
import { currentWebToolToggles, setWebToolEnabled } from './webToolToggles';

const SAVE = { method: 'POST', path: '/api/storage?type=settings' };

/** `emailPins` holds each state that the pin of "email" was rendered in, without repeats. */
async function renderTools({ loadsSettings = true } = {}) {
  await runSessionEndCleanups();
  const { control } = await signedInPortal({ seed: 'empty' });
  control.patchSettings({ alwaysOnPlugins: ['weather'] });
  const emailPins: string[] = [];
  const { result } = renderHook(
    () => {
      const tools = useToolAccess(useSettings({ enabled: loadsSettings }).data);
      const { alwaysOnPluginIds, pinnedOffPluginIds } = tools.toolAccess.extensions;
      const pin = resolvePinState('email', alwaysOnPluginIds, pinnedOffPluginIds);
      if (pin !== emailPins.at(-1)) emailPins.push(pin);
      return tools;
    },
    { wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider> },
  );
  const pinnedOn = () => result.current.toolAccess.extensions.alwaysOnPluginIds;
  await waitFor(() => expect(pinnedOn()).toEqual(loadsSettings ? ['weather'] : []));
  return { control, result, emailPins, pinnedOn };
}

test('a change made before the settings are read keeps the pins and folders, and caches nothing partial', async () => {
  const { control, result } = await renderTools({ loadsSettings: false });
  const { dialogFolders } = control.readSettings();
  act(() => void result.current.setMode('off'));
  expect(result.current.toolAccess.mode).toBe('off');
  expect(queryClient.getQueryData(queryKeys.settings)).toBeUndefined();

  await waitFor(() => expect(control.readSettings().toolAccess).toMatchObject({ mode: 'off', globalEnabled: false }));
  expect(control.readSettings()).toMatchObject({ alwaysOnPlugins: ['weather'], dialogFolders });
});

test('a pin pressed three times never jumps, while slow answers and another writer replace the settings', async () => {
  const { control, result, emailPins } = await renderTools();
  control.addFault({ ...SAVE, delayMs: 30 });
  void persistAccountSetting('darkMode', 'dark');
  for (const pin of ['on', 'off', 'auto'] as const) act(() => void result.current.setPin('email', pin));
  await act(() => result.current.setPin('translate', 'on'));

  expect(queryClient.getQueryData(queryKeys.settings)).toMatchObject({
    darkMode: 'dark',
    alwaysOnPlugins: ['weather', 'translate'],
  });
  expect(emailPins).toEqual(['auto', 'on', 'off', 'auto']);
});

test('a pin on its way to "Off" is never saved as "On", and gets there after a restart if no save got an answer', async () => {
  const { control, result } = await renderTools();
  const { setPin } = result.current;
  control.addFault({ ...SAVE, drop: true, times: 3 });
  act(() => void Promise.all([setPin('translate', 'on'), setPin('email', 'on'), setPin('email', 'off')]));
  const body = { toolAccess: { extensions: { pinnedOffPluginIds: ['email'] } } };
  await waitFor(() => expect(control.requests(SAVE)).toMatchObject(Array(3).fill({ body })));

  const restarted = await renderTools();
  await waitFor(() => expect(restarted.control.readSettings()).toMatchObject(body));
  // Another device may have switched "translate" off since.
  expect(restarted.pinnedOn()).toEqual(['weather']);
});

test('a refused change is dropped and says why, while the next one stays', async () => {
  const { control, result, pinnedOn } = await renderTools();
  control.switchOn('settings-save-500', 1);
  await act(() => Promise.all([result.current.setPin('email', 'on'), result.current.setPin('translate', 'on')]));
  expect(pinnedOn()).toEqual(['weather', 'translate']);
  expect(result.current.persistError).toContain('Storage is busy');

  control.switchOn('settings-save-500', 1);
  await act(() => result.current.setMode('off'));
  expect(await keyValueStore.get(deviceKeys.unsavedToolAccess)).toBeNull();
});

test('the device keeps a change that failed offline until the user can have seen it go back', async () => {
  const { control, result } = await renderTools();
  const kept = () => keyValueStore.get(deviceKeys.unsavedToolAccess);
  control.addFault({ ...SAVE, drop: true, times: 1 });
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  act(() => void result.current.setMode('off'));
  await waitFor(() => expect(result.current.persistError).not.toBeNull());
  expect(await kept()).toContain('off');

  fakeAppState.change('background');
  await vi.advanceTimersByTimeAsync(5000);
  expect(await kept()).toContain('off');
  fakeAppState.change('active');
  await waitFor(async () => expect(await kept()).toBeNull());
});

test('an unsaved change ends with the session, and reports no failure to the next one', async () => {
  const { result, pinnedOn } = await renderTools();
  await act(() => Promise.all([result.current.setPin('email', 'on'), runSessionEndCleanups()]));
  expect([pinnedOn(), result.current.persistError]).toEqual([['weather'], null]);
});

test.each([
  ['not JSON', { webSearch: true, webGet: false }],
  ['{"webSearch":false}', { webSearch: false, webGet: false }],
])('a web switch flipped before %s is read joins what was stored', async (stored, expected) => {
  await runSessionEndCleanups();
  await keyValueStore.set(deviceKeys.webToolToggles, stored);
  const saving = setWebToolEnabled('webGet', false);
  expect(await currentWebToolToggles()).toEqual(expected);
  await saving;
  expect(await keyValueStore.get(deviceKeys.webToolToggles)).toBe(JSON.stringify(expected));
});

test('a web switch that another browser tab flips counts here, too', async () => {
  const { result } = await renderTools();
  await keyValueStore.set(deviceKeys.webToolToggles, '{"webSearch":false}');
  for (const listener of fakeStoreListeners.all.keys()) listener();
  await waitFor(() => expect(result.current.webToolToggles).toEqual({ webSearch: false, webGet: true }));
});
