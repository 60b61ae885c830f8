/*
 * Forms whose texts outlive their screen, a reload and a sign-out, until they are sent, saved or given up. Each form of
 * a kind has a name. In memory it is there for as long as it is open or holds a text; the device has a record of it
 * while it holds one.
 *
 * A browser's tabs share the device, but each record belongs to one of them, so that two reports that are written side
 * by side don't become one. When a tab is closed, whoever opens such a form next takes its record up.
 */
import { useEffect } from 'react';
import { create } from 'zustand';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import { asRecord, asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { crypto } from '@/platform/crypto/crypto';
import { logWarning } from '@/platform/log';
import { tabs } from '@/platform/tabs/tabs';
import { missedFailureReporter } from '@/ui/missedFailures';
import { createKeptRecords, type KeptPrefix } from './keptRecords';
import { createTypingCopies } from './createTypingCopies';

type Form<Values> = { id: string; name: string; changedAt: number; values: Values };
type Forms<Values> = ReadonlyMap<string, Form<Values>>;

type Options<Values> = {
  prefix: KeptPrefix;
  read: (values: UnknownRecord) => Values;
  /** Whether something was typed that would be lost. */
  isWorthKeeping: (values: Values) => boolean;
};

export function createKeptForms<Values>({ prefix, read, isWorthKeeping }: Options<Values>) {
  const useStore = create<{ forms: Forms<Values> }>(() => ({ forms: new Map() }));
  const held = () => useStore.getState().forms;
  const holdsText = (form: Form<Values> | undefined) => form !== undefined && isWorthKeeping(form.values);

  const records = createKeptRecords<Form<Values> & { tab: string }>(prefix, ({ id, name, tab, changedAt, values }) =>
    typeof id === 'string' && typeof name === 'string'
      ? {
          id,
          name,
          tab: asText(tab) ?? '',
          changedAt: finiteNumber(changedAt) ?? 0,
          values: read(asRecord(values) ?? {}),
        }
      : undefined,
  );
  const keep = (form: Form<Values>) => records.keep(form.id, { ...form, tab: tabs.ownName() });

  let isFailureKnown = false;
  const copies = createTypingCopies(
    (id) => {
      const form = [...held().values()].find((other) => other.id === id);
      return form && holdsText(form) ? keep(form) : records.drop(id);
    },
    (hasFailed) => {
      if (hasFailed && !isFailureKnown) {
        missedFailureReporter()({
          what: translate('common.frame.cannotKeep'),
          why: translate('common.frame.cannotKeepHelp'),
        });
      }
      isFailureKnown = hasFailed;
    },
  );
  onSessionEnd(() => useStore.setState({ forms: new Map() }));

  function hold(change: (forms: Map<string, Form<Values>>) => void): void {
    const forms = new Map(held());
    change(forms);
    useStore.setState({ forms });
  }

  async function takeUp(): Promise<void> {
    const sessionEnded = sessionSignal();
    copies.updateNow();
    const found = await records.load();
    for (const { tab, ...form } of found.sort((one, other) => other.changedAt - one.changedAt)) {
      if (tab !== tabs.ownName() && (await tabs.isOpen(tab))) continue;
      // What is typed meanwhile stays. The record waits for the next opening.
      if (sessionEnded.aborted || holdsText(held().get(form.name))) continue;
      hold((forms) => forms.set(form.name, form));
      await keep(form).catch((error: unknown) => logWarning('keptForms', 'failed to take up a form', error));
    }
  }

  function forgetWithoutText(): void {
    hold((forms) => {
      for (const [name, form] of forms) if (!holdsText(form)) forms.delete(name);
    });
  }

  return {
    /** The open forms by name, with what was left in them. For the screen that shows them. */
    useForms(): Forms<Values> {
      useEffect(() => {
        void tabs.exclusively(prefix, takeUp);
        return forgetWithoutText;
      }, []);
      return useStore(({ forms }) => forms);
    },
    get: (name: string) => held().get(name),
    change(name: string, values: Values): void {
      const id = held().get(name)?.id ?? crypto.randomUuid();
      hold((forms) => forms.set(name, { id, name, changedAt: Date.now(), values }));
      copies.textChanged(id);
    },
    /** The form is sent, saved or given up. What has been typed into it since `form` stays. */
    end(form: Form<Values>): void {
      if (held().get(form.name) === form) hold((forms) => forms.delete(form.name));
      copies.textChanged(form.id);
      copies.updateNow();
    },
  };
}
