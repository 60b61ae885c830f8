/*
 * The account's tool mode and pins. A change counts at once, but stays in this store until its save has ended:
 * the cached settings are replaced by every other writer's answer, which would make a switch jump back. The device keeps
 * it until the portal has answered, or the user has seen the change fail: what was switched off is off after a restart,
 * too.
 */
import { useEffect, useMemo } from 'react';
import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { ApiError } from '@/api/client/ApiError';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { persistAccountSettingsPatch } from '@/api/settings/accountSettings';
import type { SettingsDocument } from '@/core/settings/types';
import { resolveToolAccessFromSettings, UNREAD_SETTINGS } from '@/core/tools/toolAccess';
import { applyToolAccessChanges, buildToolAccessPatch, type ToolAccessChange } from '@/core/tools/toolAccessChanges';
import type { PinState } from '@/core/tools/toolPins';
import type { ToolAccess } from '@/core/tools/types';
import { recordsIn } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { untilForeground } from '@/platform/appState/foreground';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { wait } from '@/platform/wait';
import { followWebToolToggles, setWebToolEnabled, useWebToolToggles } from './webToolToggles';

/** Firefox and Safari end a page's requests when it is left, but show it until the next page begins to arrive. */
const LONGEST_LEAVING_MS = 5000;

type State = { unsaved: ToolAccessChange[]; persistError: string | null };

const useStore = create<State>(() => ({ unsaved: [], persistError: null }));
onSessionEnd(() => useStore.setState(useStore.getInitialState()));

function keepUnsaved(): void {
  const { unsaved } = useStore.getState();
  void writePreference(deviceKeys.unsavedToolAccess, unsaved.length > 0 ? JSON.stringify(unsaved) : null);
}

async function save(change: ToolAccessChange): Promise<void> {
  const sessionEnded = sessionSignal();
  useStore.setState(({ unsaved }) => ({ unsaved: [...unsaved, change], persistError: null }));
  keepUnsaved();
  try {
    // A pin passes "On" on its way to "Off", so a save that had to wait stores all changes made until then.
    await persistAccountSettingsPatch((current) => buildToolAccessPatch(current, useStore.getState().unsaved));
    if (sessionEnded.aborted) return;
    // Saves run in order, so all earlier changes have ended too.
    useStore.setState(({ unsaved }) => ({ unsaved: unsaved.slice(unsaved.indexOf(change) + 1) }));
    keepUnsaved();
  } catch (error) {
    if (sessionEnded.aborted) return;
    useStore.setState(({ unsaved }) => ({
      unsaved: unsaved.filter((other) => other !== change),
      persistError: failureText(error, translate('common.chat.tools.saveFailed')),
    }));
    if (!(error instanceof ApiError)) {
      // The save may have failed because the app is closing. Then the user never sees the switch go back.
      await wait(LONGEST_LEAVING_MS, sessionEnded);
      await untilForeground(sessionEnded);
      if (sessionEnded.aborted) return;
    }
    keepUnsaved();
  }
}

/**
 * The app may have been closed before its changes were saved. Only what was switched off is saved now: another device may
 * since have switched off what was switched on here.
 */
const saveWhatWasLeft = perSession(async () => {
  const left = recordsIn(parseJson((await readPreference(deviceKeys.unsavedToolAccess)) ?? '')) as ToolAccessChange[];
  const { mode, extensions } = resolveToolAccessFromSettings(applyToolAccessChanges({}, left));
  if (mode === 'off') void save({ mode });
  for (const pluginId of extensions.pinnedOffPluginIds) void save({ pluginId, pin: 'off' });
});

const actions = {
  setMode: (mode: ToolAccess['mode']) => save({ mode }),
  setPin: (pluginId: string, pin: PinState) => save({ pluginId, pin }),
  setWebToolEnabled,
  clearPersistError: () => useStore.setState({ persistError: null }),
};

/** The settings that a request is built from: the very next message obeys a change that is still being saved. */
export function withUnsavedToolAccess(settings: SettingsDocument = UNREAD_SETTINGS): SettingsDocument | undefined {
  return applyToolAccessChanges(settings, useStore.getState().unsaved);
}

export type ToolAccessController = ReturnType<typeof useToolAccess>;

/** Call it in the component that reads `settings`, so that a saved change and its document arrive in one render. */
export function useToolAccess(settings: SettingsDocument | undefined) {
  const { unsaved, persistError } = useStore();
  const webToolToggles = useWebToolToggles(useShallow((toggles) => toggles));
  useEffect(() => {
    void saveWhatWasLeft();
    return followWebToolToggles();
  }, []);
  const toolAccess = useMemo(
    () => resolveToolAccessFromSettings(applyToolAccessChanges(settings, unsaved)),
    [settings, unsaved],
  );
  return { ...actions, toolAccess, webToolToggles, persistError };
}
