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

/** The titles of the last tickets sent. A form that was left meanwhile confirms its own at the next opening. */
const useSentTitles = create<Partial<Record<TicketType, string>>>(() => ({}));
onSessionEnd(() => useSentTitles.setState({}, true));

export async function sendTicket(type: TicketType): Promise<void> {
  const form = forms.get(type);
  if (!form) return;
  const sessionEnded = sessionSignal();
  await submitSupportTicket(buildSupportTicketBody({ type, ...form }));
  forms.end(type, form);
  if (sessionEnded.aborted) return;
  forms.change(type, { ...EMPTY, category: form.category });
  useSentTitles.setState({ [type]: form.title.trim() });
}

export function useTicketForm(type: TicketType) {
  const fields = forms.useForms().get(type) ?? EMPTY;
  const sentTitle = useSentTitles((titles) => titles[type]);
  useEffect(() => () => useSentTitles.setState({ [type]: undefined }), [type]);
  return {
    fields,
    change: (changes: Partial<TicketFields>) => forms.change(type, { ...(forms.get(type) ?? EMPTY), ...changes }),
    sentTitle,
  };
}
