import { expect, test } from 'vitest';
import { MOBILE_NIL_FOLDER_ID } from './folderIds';
import { normalizeConversationFromIndex } from './normalizeConversationFromIndex';

test.each([null, 'row', {}, { id: '  ' }, { id: 7 }])('%j is no conversation', (row) => {
  expect(normalizeConversationFromIndex(row)).toBeUndefined();
});

test.each([
  [{}, { id: 'a', title: 'Untitled', temperature: 1, encryption: true, saved: true, pseudonymization: false }],
  [
    { title: '', saved: false, selectedTemperature: 0 },
    { title: '', saved: false, temperature: 0 },
  ],
  [{ folderId: null, dialogFolder: MOBILE_NIL_FOLDER_ID }, { folderId: null }],
  [{ folderId: '', dialogFolder: 'f' }, { folderId: null }],
  [{ dialogFolder: 7 }, { folderId: '7' }],
  [{ createTime: '2026-01-01' }, { creation_timestamp: '2026-01-01', last_modified_timestamp: '2026-01-01' }],
  [
    { metadata: [], plugins: 'p', messages: [{}], model: { id: 'm' } },
    { metadata: undefined, plugins: [], messages: [], model: { id: 'auto' } },
  ],
])('the row %j', (row, fields) => {
  expect(normalizeConversationFromIndex({ id: ' a ', ...row })).toMatchObject(fields);
});
