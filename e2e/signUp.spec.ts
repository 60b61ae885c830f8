import { DEMO } from '../portal/seed/accounts.ts';
import { expectAccessible } from './support/accessibility.ts';
import { answerSignInWindow, button, field, openSignInWindow, pressByKeyboard, tabTo } from './support/authScreens.ts';
import { expect, test } from './support/fixtures.ts';

const CREATE = 'Create free account';
const REGISTER = { path: '/api/auth/register' };

test('the form is quiet at first, names what is wrong, and knows a known address @tablet', async ({ page, app }) => {
  await app.open();
  await button(page, 'Sign up for free').click();
  await expect(button(page, 'Sign up with Email')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Sign up with Email').click();
  await expect(button(page, CREATE)).toBeDisabled();
  await field(page, 'Email Address').fill('ada');
  await expect(page.getByRole('alert')).toHaveCount(0);

  await field(page, 'Email Address').fill(DEMO.email);
  await field(page, 'First Name').fill('Ada2');
  await field(page, 'Password').fill('elevenchars');
  await field(page, 'Last Name').fill('Lindqvist');
  await expect(page.getByRole('alert')).toHaveText([
    'First name can only contain letters, spaces, hyphens, and apostrophes',
    'Use at least 12 characters',
  ]);
  await expectAccessible(page);

  await field(page, 'First Name').fill('Ada');
  await field(page, 'Password').fill('twelve chars');
  const [terms] = await Promise.all([
    page.context().waitForEvent('page'),
    page.getByRole('link', { name: 'Terms of Use' }).click(),
  ]);
  await expect(terms).toHaveTitle(/Terms of Use/);
  await terms.close();
  await expect(button(page, CREATE)).toBeDisabled();
  await page.getByRole('checkbox').click();
  await button(page, CREATE).click();
  await expect(page.getByRole('alert')).toHaveText([/An account already exists for this email/]);
  await expectAccessible(page);
  await button(page, 'Sign in instead').click();
  await expect(page).toHaveURL(/\/login\?email=ada(%40|@)example\.org$/);
});

test.describe('in the dark', () => {
  test.use({ colorScheme: 'dark' });

  test('a new account by keyboard alone: confirm, resend, too many requests, log in', async ({ page, app, portal }) => {
    await app.open('/signup');
    await tabTo(field(page, 'Email Address'));
    await expect(field(page, 'Password')).toHaveAttribute('autocomplete', 'new-password');
    await page.keyboard.type("mia@example.org\n Mia \nO'Neill\n twelve chars \n");
    await expect(page.getByRole('alert')).toHaveText([/Please accept the terms/]);
    expect(portal.control.requests(REGISTER)).toEqual([]);
    await expectAccessible(page);

    await pressByKeyboard(page.getByRole('checkbox'), 'Space');
    await expectAccessible(page);
    await pressByKeyboard(button(page, CREATE));
    await expect(page.getByText("We've sent a verification email to mia@example.org")).toBeVisible();
    expect(portal.control.requests(REGISTER)).toMatchObject([{ body: { first_name: 'Mia', last_name: "O'Neill" } }]);

    await pressByKeyboard(button(page, 'Resend Verification Email'));
    await expect(page.getByText('Verification Email Sent!')).toBeVisible();
    await expectAccessible(page);
    await pressByKeyboard(button(page, 'Resend Verification Email'));
    await expect(page.getByText('Too many requests. Please wait a few minutes')).toBeVisible();
    await expect(page.getByText('Verification Email Sent!')).toBeHidden();

    await pressByKeyboard(button(page, 'Log in now'));
    await expect(page).toHaveURL(/\/login-public$/);
    await expect(button(page, 'Log in')).toBeVisible();
    await tabTo(field(page, 'Email Address'));
    await page.keyboard.type('mia@example.org\n twelve chars \n');
    await expect(page.getByText('Please verify your email address first.')).toBeVisible();
  });
});

test.describe("an organisation's address", () => {
  test.use({ portalOptions: { https: true } });

  test('is not registered, but sent to its own sign-in', async ({ page, app, portal }) => {
    await app.open('/signup');
    await field(page, 'Email Address').fill('grace@acme.example');
    await field(page, 'First Name').fill('Grace');
    await field(page, 'Last Name').fill('Okafor');
    await page.getByRole('checkbox').click();
    await expect(page.getByText('sign in through Acme instead.')).toBeVisible();
    await field(page, 'Password').fill('twelve chars');
    await page.keyboard.press('Enter');
    await expect(button(page, CREATE)).toBeDisabled();

    await answerSignInWindow(await openSignInWindow(button(page, 'Acme ID')), 'Continue');
    await expect(page).toHaveURL(/\/chat$/);
    expect(portal.control.requests(REGISTER)).toEqual([]);
  });
});
