import { expect, test } from '@jest/globals';
import { fireEvent } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { openChat, startSignedIn } from './support/flows';
import { fill, find, findField, see } from './support/phone';

test('what the keyboard corrects with the tap on "Send" is sent', async () => {
  await startSignedIn();
  await openChat('Boiling an egg');
  await fill(/Brimora/, 'for teh');
  const field = await findField(/Brimora/);
  const button = await find('Send message');
  // An iPhone tells of the correction right after the tap.
  if (Platform.OS === 'ios') setTimeout(() => field.props.onChangeText('for the'));
  await fireEvent.press(button);
  await see(Platform.OS === 'ios' ? 'for the' : 'for teh');
  expect((await findField(/Brimora/)).props.value).toBe('');
});
