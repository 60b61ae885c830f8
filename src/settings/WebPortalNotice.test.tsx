import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { getBaseUrl } from '@/api/client/baseUrl';
import { fakeSystemBrowser } from '@/platform/systemBrowser/systemBrowser.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { WebPortalNotice } from './WebPortalNotice';

it("opens the portal's page once its address is known", async () => {
  renderWithProviders(<WebPortalNotice message="Manage your keys on the web portal." path="keys" />);
  const button = screen.getByRole('button', { name: 'Open web portal' });
  fireEvent.click(button);
  expect(fakeSystemBrowser.opened).toEqual([]);

  // A pressable learns that it is enabled in an effect after the render. `act` waits for that; `findByText` doesn't.
  await act(() => getBaseUrl());
  screen.getByText('portal.example');
  fireEvent.click(button);
  expect(fakeSystemBrowser.opened).toEqual(['https://portal.example/keys']);
});
