import { expect, test } from '@jest/globals';
import { screen, userEvent } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { openChat, startSignedIn } from './support/flows';
import { countSheets, find, pressAndroidBack, settle, tap, until } from './support/phone';

test('a sheet hides the screen from a screen reader and closes; a menu opens a sheet', async () => {
  await startSignedIn();
  await openChat('Boiling an egg');

  await tap('Open chat settings');
  await settle();
  expect(countSheets()).toBe(1);
  expect(screen.queryByRole('button', { name: 'Open chat settings' })).toBeNull();
  expect(screen.queryAllByLabelText(/bottom sheet/i, { includeHiddenElements: true })).toEqual([]);
  expect(screen.queryAllByHintText(/bottom sheet/i, { includeHiddenElements: true })).toEqual([]);

  if (Platform.OS === 'android') await pressAndroidBack();
  else await tap('Close chat settings');
  await until(() => expect(countSheets()).toBe(0));
  await find('Open chat settings');

  await tap('Open navigation menu');
  await userEvent.longPress(await find(/Boiling an egg/, { hidden: true }));
  await tap(/^Rename/, { role: 'menuitem', hidden: true });
  await until(() => screen.getByDisplayValue('Boiling an egg'));
});
