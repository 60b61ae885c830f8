import { submitSupportTicket } from '@/api/services/support';
import { sessionSignal } from '@/api/session/sessionSignal';
import {
  buildSupportTicketBody,
  SUPPORT_TICKET_CATEGORIES,
  type SupportTicketForm,
} from '@/core/support/supportTicket';
import { asText } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createPersistedForms } from '@/state/forms/createPersistedForms';

type TicketType = SupportTicketForm['type'];
type TicketFields = Omit<SupportTicketForm, 'type'>;

const EMPTY: TicketFields = { title: '', description: '', category: 'other' };

const forms = createPersistedForms<TicketFields>({
  prefix: deviceKeyPrefixes.ticketForm,
  read: ({ title, description, category }) => ({
    title: asText(title) ?? '',
    description: asText(description) ?? '',
    category: SUPPORT_TICKET_CATEGORIES.find((known) => known === category) ?? 'other',
  }),
  isWorthKeeping: ({ title, description }) => title !== '' || description !== '',
});

/** Returns the title that was sent. */
export async function sendTicket(type: TicketType): Promise<string | undefined> {
  const form = forms.get(type);
  if (!form) return undefined;
  const sessionEnded = sessionSignal();
  await submitSupportTicket(buildSupportTicketBody({ type, ...form }));
  forms.end(type, form);
  // What was typed in another browser tab meanwhile stays.
  if (!sessionEnded.aborted && !forms.get(type)) forms.change(type, { ...EMPTY, category: form.category });
  return form.title.trim();
}

export function useTicketForm(type: TicketType) {
  const fields = forms.useForms().get(type) ?? EMPTY;
  const change = (changes: Partial<TicketFields>) => forms.change(type, { ...(forms.get(type) ?? EMPTY), ...changes });
  return { fields, change };
}
