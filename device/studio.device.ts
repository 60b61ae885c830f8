import { test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startSignedIn } from './support/flows';
import { fill, see, tap } from './support/phone';

test('a picture is generated, opened in its zooming view and added to a gallery', async () => {
  await startSignedIn();
  await act(() => router.push('/studio'));
  await fill(/^Describe the image/, 'Green hills');
  await tap('Generate');
  await see('9 items');
  await tap('Green hills');
  await tap('Collect');
  await tap(/Poster drafts/);
  await see('1 item');
});
