import { DEMO, DEMO_PASSWORD } from '../../portal/seed/accounts.ts';
import { button, field } from '../support/authScreens.ts';
import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

test('the ways to sign in', async ({ page, app, t }) => {
  await app.open();
  await expect(button(page, t('common.signin.signUpLink'))).toBeVisible();
  await screenshot(page, 'auth-hub');
  await page.getByRole('button', { name: t('common.mobileAuth.entry.language') }).click();
  await screenshot(page, 'auth-language');
  await page.keyboard.press('Escape');

  await button(page, t('common.mobileAuth.entry.login')).click();
  const email = field(page, t('common.signup.registration.placeholders.email'));
  await expect(email).toBeVisible();
  await screenshot(page, 'auth-login');
  await email.fill('otp@example.org');
  await field(page, t('common.signup.registration.placeholders.password')).fill(DEMO_PASSWORD);
  await page.keyboard.press('Enter');
  await field(page, t('common.mobileAuth.loginPublic.otpPlaceholder')).fill('000000');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'auth-login-code');

  await email.fill('hank@globex.example');
  const continueOn = button(page, t('common.mobileAuth.enterpriseDetect.continueOn', { portal: 'Globex' }));
  await expect(continueOn).toBeVisible();
  await screenshot(page, 'auth-login-organisation');
  await continueOn.click();
  await expect(field(page, t('common.mobileAuth.loginEnterprise.portalLabel'))).toBeVisible();
  await screenshot(page, 'auth-enterprise');
});

test('signing up', async ({ page, app, t }) => {
  await app.open('/signup-entry');
  await expect(button(page, t('common.signup.instant.emailSignup'))).toBeVisible();
  await screenshot(page, 'auth-signup-entry');

  await button(page, t('common.signup.instant.emailSignup')).click();
  const email = field(page, t('common.signup.registration.placeholders.email'));
  const password = field(page, t('common.signup.registration.placeholders.password'));
  await password.press('Enter');
  await screenshot(page, 'auth-signup-refused');

  const create = button(page, t('common.signup.registration.createAccount'));
  await email.fill(DEMO.email);
  await field(page, t('common.signup.registration.placeholders.firstName')).fill(DEMO.firstName);
  await field(page, t('common.signup.registration.placeholders.lastName')).fill(DEMO.lastName);
  await password.fill(DEMO_PASSWORD);
  await page.getByRole('checkbox').click();
  await screenshot(page, 'auth-signup-terms');
  await create.click();
  await expect(button(page, t('common.signup.registration.signInInstead'))).toBeVisible();
  await screenshot(page, 'auth-signup-known');

  await email.fill('ada.lindqvist@example.org');
  await create.click();
  await button(page, t('common.signup.confirmEmail.resendButton')).click();
  await expect(page.getByText(t('common.signup.confirmEmail.resendSuccess'))).toBeVisible();
  await screenshot(page, 'auth-confirm');
});
