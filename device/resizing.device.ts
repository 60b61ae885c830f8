import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import { Dimensions, Platform } from 'react-native';
import { startSignedIn } from './support/flows';
import { phone } from './support/host';
import { find, setAppState, settle } from './support/phone';

test('the sidebar stays in view once the window is wide enough', async () => {
  await startSignedIn();
  await find('Open navigation menu');
  await setAppState('background');
  Object.assign(phone, { width: 1024, commits: phone.commits + 1 });
  await settle();
  await find('Open navigation menu');
  await setAppState('active');
  // An iPhone or iPad doesn't report the new size of its window.
  if (Platform.OS === 'android') Dimensions.set({ window: phone, screen: phone });
  await settle();
  expect(screen.queryByRole('button', { name: 'Open navigation menu' })).toBeNull();
});
