import { expect, test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startSignedIn } from './support/flows';
import { control, device } from './support/host';
import { see, tap } from './support/phone';

test('the data export goes through the file cache to the share sheet', async () => {
  await startSignedIn();
  await act(() => router.push('/settings/data-export'));
  await tap('Export my data');
  await see(/^Export ready/);

  const [file] = device.shared;
  expect(file?.mimeType).toBe('application/json');
  const text = new TextDecoder().decode(file?.bytes);
  expect(JSON.parse(text).dialogs).toHaveLength(control.listConversations().length);
  expect(text).toContain('Käsespätzle');
});
