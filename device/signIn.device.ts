import { expect, jest, test } from '@jest/globals';
import { cleanup, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { logIn } from './support/flows';
import { device } from './support/host';
import { find, startApp, tap, until } from './support/phone';

const holdsTokens = () => [...device.keychain.values()].some((value) => value.includes('accessToken'));

test('a refusal is said aloud, and a session lasts in the keychain until the sign-out', async () => {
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
});
