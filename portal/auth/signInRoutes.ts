import { htmlPage } from '../http/htmlPage.ts';
import { json, Refusal } from '../http/reply.ts';
import { openRoute, requireText, type Call } from '../http/route.ts';
import { DEMO_PASSWORD, ONE_TIME_CODE } from '../seed/accounts.ts';
import type { Account } from './Accounts.ts';
import { hashPassword, matchesPassword } from './secrets.ts';

const MIN_PASSWORD_LENGTH = 12;
const RESEND_PAUSE_SECONDS = 60;

function hasPassword({ passwordHash }: Account, password: string): boolean {
  return passwordHash ? matchesPassword(password, passwordHash) : password === DEMO_PASSWORD;
}

function logIn({ portal, body }: Call) {
  const account = portal.accounts.findByEmail(requireText(body, 'email'));
  if (!account || !hasPassword(account, requireText(body, 'password'))) {
    throw new Refusal(401, 'Invalid email or password');
  }
  if (account.hurdle === 'unverified') throw new Refusal(403, 'EMAIL_NOT_VERIFIED', { userEmail: account.email });
  if (account.hurdle === 'recovery') throw new Refusal(403, 'ACCOUNT_RECOVERY_NEEDED', { recoveryEmailSent: true });
  if (account.hurdle === 'one-time-code') {
    if (!body.otpCode) throw new Refusal(428, 'A one-time code is required');
    if (body.otpCode !== ONE_TIME_CODE) throw new Refusal(403, 'Invalid one-time code');
  }
  return json(portal.sessions.issue(account));
}

function refresh({ portal, body }: Call) {
  const session = portal.sessions.findByRefreshToken(requireText(body, 'refresh_token'));
  const account = session && portal.accounts.get(session.accountId);
  if (!session || !account) throw new Refusal(401, 'The refresh token is not valid');
  return json(portal.sessions.issue(account, session.id));
}

function register({ portal, body, url }: Call) {
  const email = requireText(body, 'email').trim();
  const password = requireText(body, 'password');
  const name = { firstName: requireText(body, 'first_name'), lastName: requireText(body, 'last_name') };
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) throw new Refusal(400, 'The email address is not valid');
  if (portal.accounts.findByEmail(email)) throw new Refusal(409, 'An account already exists');
  if (password.length < MIN_PASSWORD_LENGTH) {
    throw new Refusal(400, `The password needs at least ${MIN_PASSWORD_LENGTH} characters`);
  }
  const account = portal.accounts.save({ email, ...name, passwordHash: hashPassword(password), hurdle: 'unverified' });
  portal.log(`No mail leaves this portal. Confirm the new account at ${url.origin}/idp/confirm/${account.id}`);
  return json({ success: true }, 201);
}

function resendVerification({ portal, body }: Call) {
  const account = portal.accounts.findByEmail(requireText(body, 'email'));
  if (!account) throw new Refusal(404, 'No account has this email address');
  if (account.hurdle !== 'unverified') return json({ alreadyVerified: true });
  const secondsLeft = Math.ceil(RESEND_PAUSE_SECONDS - (Date.now() - (account.lastResendAt ?? 0)) / 1000);
  if (secondsLeft > 0) throw new Refusal(429, 'Too many requests', {}, { 'Retry-After': String(secondsLeft) });
  portal.accounts.save({ ...account, lastResendAt: Date.now() });
  return json({ success: true });
}

/** Replaces the link in the confirmation mail. */
function confirmEmail({ portal, id }: Call) {
  const account = portal.accounts.get(id);
  if (account?.hurdle !== 'unverified') throw new Refusal(404, 'No account waits for this confirmation');
  portal.accounts.save({ ...account, hurdle: undefined });
  return htmlPage('Email confirmed', '<p>You can sign in now.</p>');
}

const legalPage = (title: string) => () =>
  htmlPage(title, '<p>The local portal has none. The hosted one shows its text here.</p>');

export const signInRoutes = [
  openRoute('POST', '/api/auth/keycloak-direct-login', logIn),
  openRoute('POST', '/api/auth/keycloak-token-refresh', refresh),
  openRoute('POST', '/api/auth/register', register),
  openRoute('POST', '/api/auth/resend-verification', resendVerification),
  openRoute('GET', '/idp/confirm/:id', confirmEmail),
  openRoute('GET', '/terms', legalPage('Terms of Use')),
  openRoute('GET', '/privacy', legalPage('Privacy Policy')),
];
