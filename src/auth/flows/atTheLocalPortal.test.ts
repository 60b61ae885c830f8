import { expect, test } from 'vitest';
import { fetchSettings } from '@/api/settings/settingsEndpoint';
import { fakeWebAuthSession } from '@/platform/webAuthSession/webAuthSession.fake';
import { signedOutPortal } from '@/testing/signedInPortal';
import { signInWithSocialProvider } from './identityProviderSignIn';
import { performDirectLogin } from './performDirectLogin';
import { registerUser, resendVerificationEmail } from './registration';
import { signInWithBrimora } from './signInWithBrimora';

const PASSWORD = 'correct-horse-battery';

function consentInTheWindow() {
  fakeWebAuthSession.respond = async (url) => {
    const consentPage = await (await fetch(url)).text();
    const request = /name="request" value="(.+?)"/.exec(consentPage)?.[1] ?? '';
    const body = new URLSearchParams({ request, choice: 'continue' });
    const callbackPage = await (await fetch(new URL('/idp/consent', url), { method: 'POST', body })).text();
    return { type: 'success', url: JSON.parse(/const address = (".*");/.exec(callbackPage)?.[1] ?? '') };
  };
}

test.each([
  ['password', () => performDirectLogin({ email: 'ada@example.org', password: PASSWORD })],
  ['social', () => signInWithSocialProvider('apple')],
  ['browser', () => signInWithBrimora()],
])('a %s sign-in gives a session that outlives its first token', async (_, signIn) => {
  const { control } = await signedOutPortal();
  consentInTheWindow();
  await signIn();
  control.expireTokens();
  expect(await fetchSettings()).toEqual(control.readSettings());
});

test('closing the sign-in window is a cancellation where the portal knows the app', async () => {
  await signedOutPortal();
  await expect(signInWithBrimora()).rejects.toMatchObject({ code: 'cancelled' });
});

test("registration and resend fail with the portal's words, else with the status", async () => {
  const { control } = await signedOutPortal();
  const person = { email: 'grace@example.org', first_name: 'Grace', last_name: 'Lee', password: PASSWORD };
  await registerUser(person);
  await expect(registerUser(person)).rejects.toThrow('An account already exists');
  expect(await resendVerificationEmail('ada@example.org')).toEqual({ alreadyVerified: true });

  control.addFault({ path: '/api/auth/*', status: 429 });
  await expect(registerUser(person)).rejects.toThrow('Registration failed with status 429');
  await expect(resendVerificationEmail(person.email)).rejects.toMatchObject({
    message: 'Unable to resend verification email (429)',
    status: 429,
  });
});
