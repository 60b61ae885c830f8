import { create } from 'zustand';
import { perSession } from '@/api/session/sessionSignal';
import type { WebToolToggles } from '@/core/tools/types';
import { asRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

const DEFAULT_WEB_TOOL_TOGGLES: WebToolToggles = { webSearch: true, webGet: true };

async function loadWebToolToggles(): Promise<WebToolToggles> {
  const stored = asRecord(parseJson((await readPreference(deviceKeys.webToolToggles)) ?? ''));
  return { webSearch: stored?.webSearch !== false, webGet: stored?.webGet !== false };
}

function saveWebToolToggles(toggles: WebToolToggles): Promise<void> {
  return writePreference(deviceKeys.webToolToggles, JSON.stringify(toggles));
}

/** The device's web switches. They hold the defaults until `currentWebToolToggles` has read the stored ones. */
export const useWebToolToggles = create<WebToolToggles>(() => DEFAULT_WEB_TOOL_TOGGLES);

const takeStored = async () => useWebToolToggles.setState(await loadWebToolToggles());
const firstLoad = perSession(takeStored);

/** Reads the stored switches, and again after another browser tab's changes. Returns the function that stops it. */
export function followWebToolToggles(): () => void {
  void firstLoad();
  return keyValueStore.subscribe(() => void takeStored());
}

/** Waits for the stored switches, so that a message sent right after the start obeys them. Never fails. */
export async function currentWebToolToggles(): Promise<WebToolToggles> {
  await firstLoad();
  return useWebToolToggles.getState();
}

export async function setWebToolEnabled(key: keyof WebToolToggles, enabled: boolean): Promise<void> {
  await firstLoad();
  useWebToolToggles.setState({ [key]: enabled });
  await saveWebToolToggles(useWebToolToggles.getState());
}
