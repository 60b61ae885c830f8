import { expect, test } from '@jest/globals';
import { fireEvent } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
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

test('a text that Android could store but never read again is refused', async () => {
  const isKept = keyValueStore.set('mobile.chatinput.draft.a', '書'.repeat(700_000)).then(
    () => true,
    () => false,
  );
  expect(await isKept).toBe(Platform.OS !== 'android');
});
