import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { conversationQuery, settingsQuery } from '@/api/sharedQueries';
import { signedInPortal } from '@/testing/signedInPortal';
import { useChatSettingsStore } from './useChatSettingsStore';
import { chatSettingsInForce, watchOpenChatSettings } from './watchOpenChatSettings';

beforeEach(runAccountChangeCleanups);

test.each([
  ['auto', 'preview', 'preview', 'preview'],
  ['preview', 'disabled', 'preview', 'off'],
  ['disabled', 'auto', 'auto', 'auto'],
])('while a change from %s to %s is being saved, messages are checked as in %s, then as in %s', async (...modes) => {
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

test("a conversation's own mode wins at once over the account's new one, also while another chat is open", async () => {
  const { control } = await signedInPortal({ seed: 'empty' });
  const id = control.addConversation({ title: 'Private', metadata: { orvaneMode: 'preview' } });
  queryClient.setQueryData(settingsQuery.queryKey, { orvaneMode: 'auto' });
  await queryClient.fetchQuery(conversationQuery(id));
  onTestFinished(watchOpenChatSettings());
  useChatSettingsStore.getState().hydrate(id, undefined, 'auto');

  queryClient.setQueryData(settingsQuery.queryKey, { orvaneMode: 'disabled' });
  expect(chatSettingsInForce(id).encryptionMode).toBe('preview');
});
