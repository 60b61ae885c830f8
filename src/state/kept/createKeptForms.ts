/*
 * Forms whose texts outlive their screen, a reload and a sign-out, until they are sent, saved or given up. Each form of
 * a kind has a name. While it holds a text, the device has a record of it, which is written a moment after typing
 * pauses, and at once when the app is left or the session ends.
 */
import { useEffect } from 'react';
import { create } from 'zustand';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import { asRecord, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { translate } from '@/i18n/translate';
import { appState } from '@/platform/appState/appState';
import type { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';
import { missedFailureReporter } from '@/ui/missedFailures';

const TYPING_PAUSE_MS = 600;

type Options<Form> = {
  prefix: (typeof deviceKeyPrefixes)['noteEdits' | 'ticketForm' | 'primingEdit' | 'songForm'];
  /** Narrows what is stored. */
  read: (stored: UnknownRecord) => Form;
  /** Whether something was typed that would be lost. */
  isWorthKeeping: (form: Form) => boolean;
};

export function createKeptForms<Form>({ prefix, read, isWorthKeeping }: Options<Form>) {
  const useStore = create<{ forms: ReadonlyMap<string, Form>; isDeviceFull: boolean }>(() => ({
    forms: new Map(),
    isDeviceFull: false,
  }));
  const held = () => useStore.getState().forms;
  const unsaved = new Set<string>();
  let pause: ReturnType<typeof setTimeout> | undefined;

  function holdsText(name: string): boolean {
    const form = held().get(name);
    return form !== undefined && isWorthKeeping(form);
  }

  async function save(name: string): Promise<void> {
    const sessionEnded = sessionSignal();
    const report = missedFailureReporter();
    const key = `${prefix}${name}` as const;
    try {
      await (holdsText(name)
        ? keyValueStore.set(key, JSON.stringify({ name, form: held().get(name) }))
        : keyValueStore.remove(key));
      useStore.setState({ isDeviceFull: false });
    } catch (error) {
      logWarning('keptForms', 'failed to keep a text on the device', error);
      if (sessionEnded.aborted) return;
      unsaved.add(name);
      if (useStore.getState().isDeviceFull) return;
      useStore.setState({ isDeviceFull: true });
      report({ what: translate('common.frame.cannotKeep'), why: translate('common.frame.cannotKeepHelp') });
    }
  }

  function saveNow(): void {
    clearTimeout(pause);
    const names = [...unsaved];
    unsaved.clear();
    for (const name of names) void save(name);
  }
  appState.subscribe((status) => {
    if (status !== 'active') saveNow();
  });
  onSessionEnd(() => {
    saveNow();
    useStore.setState({ forms: new Map(), isDeviceFull: false });
  });

  keyValueStore.onCleared(() => {
    unsaved.clear();
    useStore.setState({ forms: new Map() });
  });

  /** Without a form, there is none of that name any more. */
  function hold(name: string, form?: Form): void {
    const forms = new Map(held());
    if (form === undefined) forms.delete(name);
    else forms.set(name, form);
    useStore.setState({ forms });
  }

  function change(name: string, form?: Form): void {
    // A screen that closes with its session finds no text any more, and must not remove the record that is to stay.
    const hadText = holdsText(name);
    hold(name, form);
    if (!hadText && !holdsText(name)) return;
    unsaved.add(name);
    clearTimeout(pause);
    pause = setTimeout(saveNow, TYPING_PAUSE_MS);
  }

  /** Takes up what the device has. What is typed meanwhile stays. Never fails. */
  async function load(): Promise<void> {
    const sessionEnded = sessionSignal();
    saveNow();
    const records = await keyValueStore.valuesStartingWith(prefix).catch((error: unknown) => {
      logWarning('keptForms', `failed to read ${prefix}`, error);
      return [];
    });
    for (const record of sessionEnded.aborted ? [] : records) {
      const { name, form } = asRecord(parseJson(record)) ?? {};
      if (typeof name === 'string' && !holdsText(name)) hold(name, read(asRecord(form) ?? {}));
    }
  }

  function forgetWithoutText(): void {
    for (const name of held().keys()) if (!holdsText(name)) hold(name);
  }

  return {
    /** For whoever reads one of them only, or whether the device refuses to keep them. */
    useStore,
    load,
    /** The open forms by name, with what was left in them. For the screen that shows them. */
    useForms(): ReadonlyMap<string, Form> {
      useEffect(() => {
        void load();
        return forgetWithoutText;
      }, []);
      return useStore(({ forms }) => forms);
    },
    get: (name: string) => held().get(name),
    change,
    /** The form is sent, saved or given up. What has been typed into it since `form` stays. */
    end(name: string, form: Form): void {
      if (held().get(name) === form) hold(name);
      unsaved.add(name);
      saveNow();
    },
  };
}
