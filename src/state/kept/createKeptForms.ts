/*
 * Forms whose texts outlive their screen, a reload and a sign-out, until they are sent, saved or given up. Each form of
 * a kind has a name. While it holds a text, the device has a record of it, which is written a moment after typing
 * pauses, and at once when the app is left or the session ends.
 *
 * People go on with a text in another browser tab, and come back. So each record has an id, and names the record of
 * another tab that its text continues. A tab follows what continues its own text, and what it has only read. Nothing
 * else replaces a text that was typed in it.
 */
import { useEffect } from 'react';
import { create } from 'zustand';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { asRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { translate } from '@/i18n/translate';
import { appState } from '@/platform/appState/appState';
import { crypto } from '@/platform/crypto/crypto';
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
  /** Reads anew what shows in place of a form that another browser tab has ended. */
  readStored?: () => Promise<unknown>;
};

/** The record that this tab has last written, or read: then `continues` has its own id. Another tab may have ended it. */
type KeptRecord = { text: string; id: unknown; continues: unknown; isEnded?: boolean };

export function createKeptForms<Form>({ prefix, read, isWorthKeeping, readStored }: Options<Form>) {
  const useStore = create<{ forms: ReadonlyMap<string, Form>; isDeviceFull: boolean }>(() => ({
    forms: new Map(),
    isDeviceFull: false,
  }));
  const held = () => useStore.getState().forms;
  const kept = perSession(() => new Map<string, KeptRecord>());
  const unsaved = new Set<string>();
  let pause: ReturnType<typeof setTimeout> | undefined;

  function holdsText(name: string): boolean {
    const form = held().get(name);
    return form !== undefined && isWorthKeeping(form);
  }

  /** What the device keeps of a form, if it does. */
  const contentOf = (name: string) => (holdsText(name) ? read(asRecord(held().get(name)) ?? {}) : undefined);

  async function save(name: string): Promise<void> {
    const sessionEnded = sessionSignal();
    const report = missedFailureReporter();
    const key = `${prefix}${name}` as const;
    const records = kept();
    const last = records.get(name);
    const form = contentOf(name);
    const text = JSON.stringify(form);
    // Without news this would only replace what another tab has written since.
    if (last && last.text === text) return;
    const record = { id: crypto.randomUuid(), continues: last?.continues };
    try {
      await (form ? keyValueStore.set(key, JSON.stringify({ name, form, ...record })) : keyValueStore.remove(key));
      records.set(name, { text, ...record });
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
    kept().clear();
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

  /** Whether another tab has gone on from the text that is held here, or has ended it. */
  function isContinued(name: string, next?: UnknownRecord): boolean {
    const last = kept().get(name);
    if (!last || last.text !== JSON.stringify(contentOf(name))) return false;
    const wasRead = last.id === last.continues;
    return wasRead ? last.id !== next?.id : last.id === next?.continues;
  }

  /** Takes up what the device has. What is typed here stays. Never fails. */
  async function load(): Promise<void> {
    const sessionEnded = sessionSignal();
    saveNow();
    const values = await keyValueStore.valuesStartingWith(prefix).catch((error: unknown) => {
      logWarning('keptForms', `failed to read ${prefix}`, error);
    });
    if (!values || sessionEnded.aborted) return;
    const records = new Map(recordsIn(values.map(parseJson)).map((record) => [record.name, record]));
    for (const [name, form] of held()) {
      const last = kept().get(name);
      if (records.has(name) || last?.isEnded) continue;
      if (!last || !isContinued(name)) {
        kept().delete(name);
        continue;
      }
      // The other tab may go on from its text while this one still reads what is stored.
      last.isEnded = true;
      void Promise.resolve(readStored?.()).then(() => {
        if (held().get(name) !== form) return;
        kept().delete(name);
        hold(name);
      });
    }
    for (const [name, record] of records) {
      if (typeof name !== 'string' || (holdsText(name) && !isContinued(name, record))) continue;
      hold(name, read(asRecord(record.form) ?? {}));
      kept().set(name, { text: JSON.stringify(contentOf(name)), id: record.id, continues: record.id });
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
        const unsubscribe = keyValueStore.subscribe(() => void load());
        return () => {
          unsubscribe();
          forgetWithoutText();
        };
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
