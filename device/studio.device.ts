import { expect, test } from '@jest/globals';
import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { layOut } from './layout/arrange';
import { startSignedIn } from './support/flows';
import { control } from './support/host';
import { focus, heightInSight, hideKeyboard } from './support/keyboard';
import { fill, findField, see, settle, tap } from './support/phone';

test('a refusal is in sight above the keyboard; then a picture is generated, zoomed and added to a gallery', async () => {
  await startSignedIn();
  await act(() => router.push('/studio'));
  await fill(/^Describe the image/, 'Green hills');
  await focus(await findField(/^Describe the image/));
  control.switchOn('run-start-500');
  await tap('Generate');
  await see('The provider is unavailable');
  await settle();
  const reason = screen.getByRole('alert');
  expect(heightInSight(reason)).toBe(layOut().get(reason)!.frame.height);

  control.switchOff('run-start-500');
  await hideKeyboard();
  await tap('Generate');
  await see('9 items');
  await tap('Green hills');
  await tap('Collect');
  await tap(/Poster drafts/);
  await see('1 item');
});
