import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { AuthProvider } from '@/auth/AuthProvider';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { LoginPublicScreen } from './LoginPublicScreen';

vi.mock('expo-router', () => ({ default: { router: {}, Redirect: () => null } }));

const LOGIN = '/api/auth/keycloak-direct-login';
const RESEND = '/api/auth/resend-verification';
const PROVIDERS = '/api/oauth/providers';
const ACME = { portal_url: 'ai.acme.example', email_domains: ['acme.example'], identity_provider: 'acme-id' };

const button = (name: string) => screen.getByRole('button', { name });
const type = (name: string, value: string) => fireEvent.change(screen.getByLabelText(name), { target: { value } });

async function openScreen(answers: Record<string, () => Response>) {
  const sent = scriptPortal(({ path }) => {
    if (path === '/api/auth/enterprise-domains') return jsonAnswer({ status: 'success', data: [ACME] });
    return answers[path]?.() ?? jsonAnswer({}, 500);
  });
  renderWithProviders(
    <AuthProvider>
      <LoginPublicScreen />
    </AuthProvider>,
  );
  await waitFor(() => expect(button('Log in').getAttribute('aria-disabled')).toBeNull());
  return sent;
}

function logIn(email = 'ada@example.org') {
  type('Email Address', email);
  type('Password', 'secret');
  fireEvent.click(button('Log in'));
}

test.each([
  ['Log in', "Sign-in didn't work. Please try again."],
  ['Continue with X', "Sign-in with X didn't complete. Please try again."],
  ['Sign in with acme-id', "Enterprise sign-in didn't complete. Please try again."],
])('when the secure store fails, "%s" says so and can be pressed again', async (name, message) => {
  await openScreen({ [LOGIN]: () => jsonAnswer({ access_token: 'a', refresh_token: 'r' }) });
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  fakeSecureStore.before = () => Promise.reject(new Error('Store is locked'));
  type('Password', 'secret');
  type('Email Address', name.includes('acme') ? 'grace@acme.example' : 'ada@example.org');
  fireEvent.click(await screen.findByRole('button', { name }));

  expect((await screen.findByRole('alert')).textContent).toBe(message);
  expect(button(name).getAttribute('aria-disabled')).toBeNull();
});

test("an organisation's password is not sent to the public portal, however quickly the form is sent", async () => {
  const sent = await openScreen({});
  logIn('grace@acme.example');
  await screen.findByRole('alert');
  expect(sent.map(({ url }) => url)).toContain('https://ai.acme.example/api/auth/enterprise-oauth/initiate');
  expect(sent.map(({ path }) => path)).not.toContain(LOGIN);
});

test('an empty code is not sent, and another address ends the code step', async () => {
  const sent = await openScreen({ [LOGIN]: () => jsonAnswer({}, 428) });
  logIn();
  await screen.findByLabelText('6-digit code');
  fireEvent.click(button('Log in'));
  await screen.findByText('Enter the 6-digit code from your authenticator app.');
  expect(sent.at(-1)?.body).toEqual({ email: 'ada@example.org', password: 'secret' });

  type('Email Address', 'zoe@example.org');
  expect(screen.queryByLabelText('6-digit code')).toBeNull();
  expect(screen.queryByRole('status')).toBeNull();
});

test('the confirmation is sent again to the address that the portal names', async () => {
  const statuses = [429, 200];
  const sent = await openScreen({
    [LOGIN]: () => jsonAnswer({ error: 'EMAIL_NOT_VERIFIED', userEmail: 'Ada@Example.org' }, 403),
    [RESEND]: () => jsonAnswer({}, statuses.shift()),
  });
  logIn();
  fireEvent.click(await screen.findByRole('button', { name: 'Resend Verification Email' }));
  await screen.findByText('Unable to resend the email. Please try again.');
  fireEvent.click(button('Resend Verification Email'));
  await screen.findByText('Verification Email Sent!');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(sent.at(-1)?.body).toEqual({ email: 'Ada@Example.org' });
});

test.each([
  [
    { enabled: true, providers: { google: true, apple: false, x: 1, other: true, linkedin: true } },
    200,
    'LinkedIn,Google',
  ],
  [{ enabled: false }, 200, ''],
  [{}, 500, 'Apple,X,LinkedIn,Facebook,Microsoft,Google'],
])('the providers for %j with status %i are "%s"', async (answer, status, names) => {
  await openScreen({ [PROVIDERS]: () => jsonAnswer(answer, status) });
  const offered = () =>
    screen.queryAllByLabelText(/^Continue with /).map((circle) => circle.getAttribute('aria-label')?.split(' ').at(-1));
  await waitFor(() => expect(offered().join()).toBe(names));
  expect(screen.queryByText('Continue with:') !== null).toBe(names !== '');
  expect(screen.getAllByRole('link')).toHaveLength(2);
});
