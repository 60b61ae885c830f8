import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { settingsQuery } from '@/api/sharedQueries';
import { signedInPortal } from '@/testing/signedInPortal';
import { chatSettingsInForce } from './chatSettingsInForce';
import { useChatSettingsStore } from './useChatSettingsStore';
import { watchOpenChatSettings } from './watchOpenChatSettings';

beforeEach(runAccountChangeCleanups);

test.each([
  ['auto', 'preview', 'preview', 'preview'],
  ['preview', 'disabled', 'preview', 'off'],
  ['disabled', 'auto', 'auto', 'auto'],
])('while the account goes from %s to %s, messages are checked as %s asks, and then as %s', async (...modes) => {
  const [stored, chosen, meanwhile, afterwards] = modes;
  const { control } = await signedInPortal({ seed: 'empty' });
  control.patchSettings({ orvaneMode: stored });
  await queryClient.fetchQuery(settingsQuery);
  onTestFinished(watchOpenChatSettings());
  useChatSettingsStore.getState().hydrate('c', undefined, stored);

  const save = persistAccountSetting('orvaneMode', chosen);
  expect(chatSettingsInForce('c').encryptionMode).toBe(meanwhile);
  await save;
  expect(chatSettingsInForce('c').encryptionMode).toBe(afterwards);
});
