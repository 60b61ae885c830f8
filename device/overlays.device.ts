import { expect, jest, test } from '@jest/globals';
import { fireEvent, screen, userEvent } from '@testing-library/react-native';
import { AccessibilityInfo, Platform } from 'react-native';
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
  const hinted = screen.queryAllByHintText(/bottom sheet/i, { includeHiddenElements: true });
  expect(hinted.filter(({ props }) => props.accessible)).toEqual([]);

  if (Platform.OS === 'android') await pressAndroidBack();
  else await tap('Close chat settings');
  await until(() => expect(countSheets()).toBe(0));
  await find('Open chat settings');

  // This sheet has no button that closes it.
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions');
  await tap('Select model');
  await settle();
  expect(countSheets()).toBe(1);
  expect(announce).toHaveBeenCalledWith('Select model', { queue: true });
  if (Platform.OS === 'android') {
    expect(screen.queryByRole('button', { name: 'Close sheet backdrop' })).toBeNull();
    await pressAndroidBack();
  } else {
    await fireEvent(await find('Close sheet backdrop'), 'accessibilityTap', { nativeEvent: {} });
  }
  await until(() => expect(countSheets()).toBe(0));

  await tap('Open navigation menu');
  await userEvent.longPress(await find(/Boiling an egg/, { hidden: true }));
  await tap(/^Rename/, { role: 'menuitem', hidden: true });
  await until(() => screen.getByDisplayValue('Boiling an egg'));
});
