import { useEffect } from 'react';
import { create } from 'zustand';
import { submitSupportTicket } from '@/api/services/support';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import {
  buildSupportTicketBody,
  SUPPORT_TICKET_CATEGORIES,
  type SupportTicketForm,
} from '@/core/support/supportTicket';
import { asText } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createKeptForms } from '@/state/kept/createKeptForms';

type TicketType = SupportTicketForm['type'];
type TicketFields = Omit<SupportTicketForm, 'type'>;

const EMPTY: TicketFields = { title: '', description: '', category: 'other' };

const forms = createKeptForms<TicketFields>({
  prefix: deviceKeyPrefixes.ticketForm,
  read: ({ title, description, category }) => ({
    title: asText(title) ?? '',
    description: asText(description) ?? '',
    category: SUPPORT_TICKET_CATEGORIES.find((known) => known === category) ?? 'other',
  }),
  isWorthKeeping: ({ title, description }) => title !== '' || description !== '',
});

/** A send goes on when its form closes, and the form shows it again when it is opened meanwhile. */
type Send = { isRunning: boolean; sentTitle?: string };
const useSends = create<Partial<Record<TicketType, Send>>>(() => ({}));
onSessionEnd(() => useSends.setState({}, true));

export async function sendTicket(type: TicketType): Promise<void> {
  const form = forms.get(type);
  if (!form || useSends.getState()[type]?.isRunning) return;
  const sessionEnded = sessionSignal();
  const { sentTitle } = useSends.getState()[type] ?? {};
  const show = (send: Send) => {
    if (!sessionEnded.aborted) useSends.setState({ [type]: send });
  };
  show({ isRunning: true, sentTitle });
  try {
    await submitSupportTicket(buildSupportTicketBody({ type, ...form.values }));
    forms.end(form);
    if (!sessionEnded.aborted) forms.change(type, { ...EMPTY, category: form.values.category });
    show({ isRunning: false, sentTitle: form.values.title.trim() });
  } catch (error) {
    show({ isRunning: false, sentTitle });
    throw error;
  }
}

function forgetConfirmation(type: TicketType): void {
  useSends.setState((sends) => (sends[type]?.isRunning ? sends : { [type]: undefined }));
}

export function useTicketForm(type: TicketType) {
  const fields = forms.useForms().get(type)?.values ?? EMPTY;
  const send = useSends((sends) => sends[type]);
  useEffect(() => () => forgetConfirmation(type), [type]);
  return {
    fields,
    change: (changes: Partial<TicketFields>) =>
      forms.change(type, { ...(forms.get(type)?.values ?? EMPTY), ...changes }),
    isSending: send?.isRunning === true,
    sentTitle: send?.sentTitle,
  };
}
