import { expect, test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { requireJson } from '@/core/values/parseJson';
import { startSignedIn } from './support/flows';
import { control, device } from './support/host';
import { see, tap } from './support/phone';

test('the data export goes through the file cache to the share sheet', async () => {
  const long = (name: string) => Array.from({ length: 300 }, (_, index) => `<${name} ${index}>`);
  const [question = '', ...rest] = long('shown');
  control.addConversation({ title: 'Long', messages: [{ text: question, earlier: [long('earlier')] }, ...rest] });
  await startSignedIn();
  await act(() => router.push('/settings/data-export'));
  await tap('Export my data');
  await see(/^Export ready/);

  const [file] = device.shared;
  expect(file?.mimeType).toBe('application/json');
  const text = new TextDecoder().decode(file?.bytes);
  expect(requireJson(text)).toMatchObject({ dialogs: { length: control.listConversations().length } });
  expect(text).toContain('Käsespätzle');
  expect(text.match(/<(shown|earlier) \d+>/g)).toHaveLength(600);
});
