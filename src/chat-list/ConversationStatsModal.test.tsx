import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { ConversationStatsModal } from './ConversationStatsModal';

const sheet = (...messages: object[]) => (
  <ConversationStatsModal visible conversation={normalizeStoredConversation({ messages }, 'c1')} onClose={() => {}} />
);
const headings = () => screen.getAllByRole('heading').map((heading) => heading.textContent);

test('follows the messages it is given and shows only the sections that have figures', async () => {
  const sent = stubEndpoints({});
  const question = { role: 'user', content: 'Why?' };
  const answer = { role: 'assistant', content: 'Because.', modelId: 'm1', completion_tokens: 12_345 };

  const { rerender } = renderWithProviders(sheet(question));
  await screen.findByText('General Information');
  expect(screen.getByText('Title: Chat')).toBeTruthy();
  expect(headings()).toHaveLength(2);

  rerender(sheet(question, answer));
  await screen.findByText('1 response');
  expect(screen.getByText((12_345).toLocaleString())).toBeTruthy();
  expect(headings().at(-1)).toBe('Models Used');

  rerender(sheet(question, answer, question, { ...answer, streamingDuration: 1500 }));
  await screen.findByText('Generation time: 1.5s');
  expect(headings().at(-1)).toBe('Timing Metrics');
  expect(screen.queryByText('Processing Breakdown')).toBeNull();
  expect(sent).toEqual([]);
});
