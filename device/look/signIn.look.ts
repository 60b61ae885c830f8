import { test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { translate as t } from '@/i18n/translate';
import { logIn } from '../support/flows';
import { focus, hideKeyboard } from '../support/keyboard';
import { closeLayers, findField, startApp, tap } from '../support/phone';
import { picture } from './picture';

const goBack = () => act(() => router.back());

test('signing in and up', async () => {
  await startApp();
  const password = t('common.signup.registration.placeholders.password');
  await tap(new RegExp(t('common.mobileAuth.entry.language')));
  await picture('auth-language');
  await closeLayers();
  await picture('auth-hub');

  await tap(t('common.mobileAuth.entry.enterprise'));
  await focus(await findField(/./));
  await picture('auth-enterprise-keyboard');
  await hideKeyboard();
  await picture('auth-enterprise');
  await goBack();

  await tap(t('common.signin.signUpLink'));
  await picture('auth-signup-entry');
  await tap(t('common.signup.instant.emailSignup'));
  await focus(await findField(password));
  await picture('auth-signup-keyboard');
  await hideKeyboard();
  await picture('auth-signup');
  await goBack();
  await goBack();

  await tap(t('common.mobileAuth.entry.login'));
  await logIn('wrong');
  await picture('auth-login-refused');
  await focus(await findField(password));
  await picture('auth-login-keyboard');
});
