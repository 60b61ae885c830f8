/*
 * Forms whose texts outlive their screen, a reload and a sign-out, until they are sent, saved or given up. Each form of
 * a kind has a name. While it holds a text, the device has a record of it, which is written a moment after each change,
 * and at once when the app is left or the session ends.
 *
 * The record belongs to all browser tabs: each shows what it says, and ends the form when it is gone. Only what was
 * typed in a tab and isn't on the device yet stays there, and replaces the record.
 */
import { useEffect } from 'react';
import { create } from 'zustand';
import { createSerialQueue } from '@/api/serialQueue';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { asRecord, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { translate } from '@/i18n/translate';
import { appState } from '@/platform/appState/appState';
import type { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';
import { missedFailureReporter } from '@/ui/missedFailures';

/** Short enough that a text is saved before its user can go on typing in another window. */
const SAVE_PAUSE_MS = 300;

type Options<Form> = {
  prefix: (typeof deviceKeyPrefixes)['noteEdits' | 'ticketForm' | 'primingEdit' | 'songForm'];
  /** Narrows what is stored. */
  read: (stored: UnknownRecord) => Form;
  /** Whether something was typed that would be lost. */
  isWorthKeeping: (form: Form) => boolean;
  /** Reads anew what shows in place of a form that another browser tab has ended. */
  readStored?: () => Promise<unknown>;
};

export function createPersistedForms<Form>({ prefix, read, isWorthKeeping, readStored }: Options<Form>) {
  const useStore = create<{ forms: ReadonlyMap<string, Form>; isDeviceFull: boolean }>(() => ({
    forms: new Map(),
    isDeviceFull: false,
  }));
  const openForms = () => useStore.getState().forms;
  /** The records as this tab has last written or read them. */
  const knownRecords = perSession(() => new Map<string, string | undefined>());
  /** What was typed here, until the device has it. */
  const unsaved = new Set<string>();
  const queue = createSerialQueue();
  let pause: ReturnType<typeof setTimeout> | undefined;

  function holdsText(name: string): boolean {
    const form = openForms().get(name);
    return form !== undefined && isWorthKeeping(form);
  }

  /** What the device is to have of a form. */
  const recordOf = (name: string, form = openForms().get(name)) =>
    form && isWorthKeeping(form) ? JSON.stringify({ name, form: read(asRecord(form) ?? {}) }) : undefined;

  async function save(name: string): Promise<void> {
    const sessionEnded = sessionSignal();
    const report = missedFailureReporter();
    const key = `${prefix}${name}` as const;
    const records = knownRecords();
    const record = recordOf(name);
    async function write(): Promise<void> {
      const last = records.get(name);
      if (record && record !== last) await keyValueStore.set(key, record);
      // Another tab may have gone on with the text that ends here.
      if (!record && last && (await keyValueStore.get(key)) === last) await keyValueStore.remove(key);
      records.set(name, record);
      if (recordOf(name) === record) unsaved.delete(name);
    }
    try {
      await queue.run(prefix, write);
      if (unsaved.size === 0) useStore.setState({ isDeviceFull: false });
    } catch (error) {
      logWarning('persistedForms', 'failed to keep a text on the device', error);
      if (sessionEnded.aborted || useStore.getState().isDeviceFull) return;
      useStore.setState({ isDeviceFull: true });
      report({ what: translate('common.frame.cannotKeep'), why: translate('common.frame.cannotKeepHelp') });
    }
  }

  function saveNow(): void {
    clearTimeout(pause);
    pause = undefined;
    for (const name of unsaved) void save(name);
  }
  appState.subscribe((status) => {
    if (status !== 'active') saveNow();
  });
  onSessionEnd(() => {
    saveNow();
    unsaved.clear();
    useStore.setState({ forms: new Map(), isDeviceFull: false });
  });

  keyValueStore.onCleared(() => {
    unsaved.clear();
    knownRecords().clear();
    useStore.setState({ forms: new Map() });
  });

  /** Without a form, there is none of that name any more. */
  function setForm(name: string, form?: Form): void {
    const forms = new Map(openForms());
    if (form === undefined) forms.delete(name);
    else forms.set(name, form);
    useStore.setState({ forms });
  }

  function change(name: string, form?: Form): void {
    // A screen that closes with its session finds no text any more, and must not remove the record that is to stay.
    const hadText = holdsText(name);
    setForm(name, form);
    if (!hadText && !holdsText(name)) return;
    unsaved.add(name);
    // If this waited for typing to pause, another window could replace a whole sentence with what it still shows.
    pause ??= setTimeout(saveNow, SAVE_PAUSE_MS);
  }

  function follow(values: string[]): void {
    const records = knownRecords();
    const names = new Set<unknown>();
    for (const value of values) {
      const { name, form } = asRecord(parseJson(value)) ?? {};
      names.add(name);
      if (typeof name !== 'string' || records.get(name) === value || unsaved.has(name)) continue;
      setForm(name, read(asRecord(form) ?? {}));
      records.set(name, value);
    }
    for (const [name, form] of openForms()) {
      if (names.has(name) || !records.get(name) || unsaved.has(name)) continue;
      records.delete(name);
      void Promise.resolve(readStored?.()).then(() => openForms().get(name) === form && setForm(name));
    }
  }

  /** Saves what was typed here, then takes up what the device has. What is typed meanwhile stays. Never fails. */
  async function load(): Promise<void> {
    const sessionEnded = sessionSignal();
    saveNow();
    try {
      await queue.run(prefix, async () => {
        const values = await keyValueStore.valuesStartingWith(prefix);
        if (!sessionEnded.aborted) follow(values);
      });
    } catch (error) {
      logWarning('persistedForms', `failed to read ${prefix}`, error);
    }
  }

  function forgetWithoutText(): void {
    for (const name of openForms().keys()) if (!holdsText(name)) setForm(name);
  }

  return {
    /** For reading a single form, or whether the device refuses to keep the forms. */
    useStore,
    load,
    /** The open forms by name, with what was left in them. For the screen that shows them. */
    useForms(): ReadonlyMap<string, Form> {
      useEffect(() => {
        void load();
        // A page that the browser has brought back has heard nothing of the other tabs.
        const stops = [keyValueStore, appState].map((source) => source.subscribe(() => void load()));
        return () => {
          for (const stop of stops) stop();
          forgetWithoutText();
        };
      }, []);
      return useStore(({ forms }) => forms);
    },
    get: (name: string) => openForms().get(name),
    change,
    /** The form is sent, saved or given up. What has been typed into it since `form` stays. */
    end(name: string, form: Form): void {
      if (openForms().get(name) === form) setForm(name);
      // After a sign-out meanwhile, the device still has a record that this session hasn't read. `save` removes only one
      // that it knows.
      const records = knownRecords();
      records.set(name, records.get(name) ?? recordOf(name, form));
      unsaved.add(name);
      saveNow();
    },
  };
}
