import { expect, test, vi } from 'vitest';
import { saveTokenResponse } from '@/api/session/tokenStore';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { idTokenWith } from '@/testing/scriptedPortal';
import { finishInterruptedClaim } from './claimDeviceForAccount';

vi.mock('@/platform/keyValueStore/keyValueStore', () => import('@/platform/keyValueStore/keyValueStore.web'));

test('of two tabs that start together on a device without an owner, the second keeps its texts, too', async () => {
  const { accountFingerprint, lastConversationDraft } = deviceKeys;
  await saveTokenResponse({ access_token: 'a', refresh_token: 'r', id_token: idTokenWith({ sub: 'ada' }) });
  await finishInterruptedClaim();
  const owner = localStorage.getItem(accountFingerprint) ?? '';
  await keyValueStore.remove(accountFingerprint);

  localStorage.setItem(accountFingerprint, owner);
  await finishInterruptedClaim();
  await keyValueStore.set(lastConversationDraft, 'typed');
  expect(localStorage.getItem(lastConversationDraft)).toBe('typed');
});
