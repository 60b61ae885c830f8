import { expect, jest, test } from '@jest/globals';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { cleanup, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { secureStore } from '@/platform/secureStore/secureStore';
import { DEMO } from '../portal/seed/accounts.ts';
import { layOut } from './layout/arrange';
import { logIn } from './support/flows';
import { device } from './support/host';
import { fill, find, startApp, tap, until } from './support/phone';

const holdsTokens = () => [...device.keychain.values()].some((value) => value.includes('accessToken'));

test('a refused log-in is announced, a session lasts until the sign-out, and a sign-up with a known address offers to sign in', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions');
  await startApp();
  await tap('Log in');
  await logIn('wrong');
  const refusal = await until(() => screen.getByRole('alert'));
  expect(announce).toHaveBeenCalledWith(refusal.props.children, {
    queue: true,
  });
  expect(holdsTokens()).toBe(false);

  await logIn();
  await find('Open chat settings');
  expect(holdsTokens()).toBe(true);

  await cleanup();
  await startApp();
  await tap('Open navigation menu');
  await tap(/, Settings$/, { hidden: true });
  await tap('Sign out');
  await find('Log in');
  expect(holdsTokens()).toBe(false);

  await tap('Sign up for free');
  await tap('Sign up with Email');
  const person = {
    'Email Address': DEMO.email,
    'First Name': 'Ada',
    'Last Name': 'Lindqvist',
    Password: 'twelve chars',
  };
  for (const [name, text] of Object.entries(person)) await fill(name, text);
  await tap(/^I agree/, { role: 'checkbox' });
  await tap('Create free account');
  const action = await find('Sign in instead');
  const message = layOut().get(screen.getByRole('alert', { name: /^An account already exists/ }))!;
  expect(layOut().get(action)!.page.y).toBeGreaterThanOrEqual(message.page.y + message.frame.height);
});

test('an app that was deleted and installed again starts signed out, though the keychain still holds its tokens', async () => {
  await startApp();
  await tap('Log in');
  await logIn();
  await find('Open chat settings');

  await cleanup();
  await AsyncStorage.clear();
  await startApp();
  await find('Log in');
  expect(holdsTokens()).toBe(true);

  await secureStore.set('brimora.mobile.instanceDomain', 'new.example');
  expect([...device.keychain.values()]).toEqual(['new.example']);
});
