import { expect, test } from 'vitest';
import type { SettingsDocument } from '@/core/settings/types';
import { normalizeDialogFolders, renameChatFolder } from './folders';
import {
  buildSettingsWithDialogFolders,
  buildSettingsWithPrimarySession,
  togglePinForConversation,
} from './settingsWriters';

const LONG_AGO = '2020-01-01T00:00:00.000Z';
const pin = (id: string, order: number) => ({ id, type: 'conversation' as const, order, pinnedAt: LONG_AGO });
const stored: SettingsDocument = {
  owner_id: 'ada',
  theme: 'x',
  fromTheWebPortal: 1,
  pinnedItems: [pin('a', 9), pin('b', 5)],
  last_modified_timestamp: LONG_AGO,
};

test('a stored folder list is read down to five fields, without its broken entries', () => {
  const folders = normalizeDialogFolders([
    null,
    { id: 'blank', name: ' ' },
    { share: 'team', name: ' Work ', id: 'f', creation_timestamp: LONG_AGO },
    { id: 'g', name: 'Bots', type: 'agent', share: 'public', show: false },
  ]);
  expect(folders.map((folder) => JSON.stringify(folder))).toEqual([
    '{"id":"f","name":"Work","type":"chat","share":"private","show":true}',
    '{"id":"g","name":"Bots","type":"agent","share":"public","show":false}',
  ]);
  expect(renameChatFolder(folders, 'f', ' ')).toBe(folders);
  expect(renameChatFolder(folders, 'f', ' Home ').map(({ name }) => name)).toEqual(['Home', 'Bots']);
});

test("a folder save drops the server's own fields and touches neither pins nor time", () => {
  expect(buildSettingsWithDialogFolders(stored, [])).toEqual({
    fromTheWebPortal: 1,
    pinnedItems: stored.pinnedItems,
    last_modified_timestamp: LONG_AGO,
    dialogFolders: [],
    agentFolders: [],
  });
});

test('pinning again moves the pin to the end', () => {
  const saved = togglePinForConversation(stored, 'a', true);
  expect(saved.pinnedItems).toMatchObject([pin('b', 0), { id: 'a', order: 1 }]);
  expect(saved.last_modified_timestamp).not.toBe(LONG_AGO);
});

test('the primary session is written in both its places, and the pins stay in list order', () => {
  const saved = buildSettingsWithPrimarySession(stored, 'c');
  expect(saved).toMatchObject({
    selectedConversation: 'c',
    session: { primaryConversationId: 'c', updatedAt: saved.last_modified_timestamp },
    pinnedItems: [pin('a', 0), pin('b', 1)],
  });
});
