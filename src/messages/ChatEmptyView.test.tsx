import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { saveTokens } from '@/api/session/tokenStore';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { idTokenWith } from '@/testing/scriptedPortal';
import { ChatEmptyView } from './ChatEmptyView';

async function renderFor(claims: { given_name?: string }) {
  await saveTokens({ accessToken: 'a', tokenType: 'Bearer', idToken: idTokenWith(claims) });
  renderWithProviders(<ChatEmptyView onSelectPrompt={vi.fn()} />);
}

const lineAboveHeading = () => screen.getByRole('heading').previousElementSibling;

test('the greeting fills a line that was already there, so that nothing below it moves', async () => {
  await renderFor({ given_name: 'Ada' });
  const heldLine = lineAboveHeading();
  expect(await screen.findByText('Hi Ada')).toBe(heldLine);
});

test('a user without a first name is left with no empty line', async () => {
  await renderFor({});
  await waitFor(() => expect(lineAboveHeading()).toBe(screen.getByRole('img')));
});
