import { expect, test } from 'vitest';
import { chat } from '@/core/conversations/conversation.fixtures';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import type { FileContent } from '@/core/uploads/types';
import { BLOCKED_STORE, sessionStore } from '@/library/drafts/sessionStore.fixtures';
import { buildDraftAttachmentRestore, draftAttachmentFingerprint } from './draftAttachmentRestore';
import { mergeAttachmentIntoDraftPayload } from './mergeAttachmentIntoDraftPayload';
import {
  augmentDraftPayloadWithQueuedAttachments,
  draftAttachmentsReadyForSend,
  resolveSendReadyFileContents,
} from './sendReadyFiles';
import { shouldWarnBeforeComposerUnload } from './unloadWarning';

const file = (source: string, file_id?: string): FileContent => ({ ...(file_id && { file_id }), metadata: { source } });
const pending = (...names: string[]) => ({ pending_uploads: names.map((file_name) => ({ file_name })) });

test('queued uploads join the payload once, and end their pending labels', () => {
  const payload = { prompt_text: 'hi', updated_at: 'then', file_contents: [file('a', '1')], ...pending('dir/b c.txt') };
  expect(augmentDraftPayloadWithQueuedAttachments(payload, [file('again', '1'), file('b_c.txt', '2')])).toEqual({
    prompt_text: 'hi',
    updated_at: 'then',
    version: 1,
    file_contents: [file('a', '1'), file('b_c.txt', '2')],
  });
});

test.each([
  ["none: the draft's, each once", [], [file('a', '1'), file('b', '2')]],
  ['a ready one stays', [file('a', '9')], [file('a', '9')]],
  ['one without an id is matched by name', [file('b')], [file('b', '2')]],
  ['else by position, under its own name', [file('x')], [file('x', '1')]],
  ['else it stays', [file('a'), file('b'), file('x')], [file('a', '1'), file('b', '2'), file('x')]],
])('records to send: %s', (_name, composerRecords, expected) => {
  const payload = { file_contents: [file('a', '1'), file('a', '1'), file('b', '2')] };
  expect(resolveSendReadyFileContents(composerRecords, payload)).toEqual(expected);
});

test.each([
  [[], undefined, true],
  [[], pending('a'), false],
  [[file('b', '1')], pending('a'), true],
  [[{ text: 'words', metadata: {} }], undefined, true],
  [[file('a')], undefined, false],
])('%j with the draft %j is ready: %s', (records, payload, isReady) => {
  expect(draftAttachmentsReadyForSend(records, payload)).toBe(isReady);
});

test('a restore has one placeholder for each file, finished or not', () => {
  const payload = {
    file_contents: [file('a.pdf'), file(' ', 'id-2'), { metadata: {} }],
    ...pending('a.pdf', ' b ', ''),
  };
  const { restoredFiles } = buildDraftAttachmentRestore(payload);
  expect(restoredFiles.map(({ name }) => name)).toEqual(['a.pdf', 'id-2', 'attachment-3', 'b']);
  expect([payload, {}, null].map(draftAttachmentFingerprint)).toEqual(['a.pdf|id-2|::a.pdf|b', '::', '']);
});

const parked = (draft: object) => chat('D', { metadata: { is_draft: true }, draft });
const TYPED = { conversationId: 'F', hasLiveText: true };
const TWO_STORED = {
  hasAttachedFiles: true,
  activeConversation: parked({ file_contents: [file('a')], ...pending('b') }),
};
const storeWithCopy = sessionStore({ 'chatinput.draft.F': 'hi' });

test.each([
  ['a running upload', { ...TYPED, pendingUploadCount: 1 }, storeWithCopy, true],
  ['a text with a copy in the session', TYPED, storeWithCopy, false],
  ['a text and a store that fails', TYPED, BLOCKED_STORE, true],
  [
    'a text with a stored draft',
    { ...TYPED, inPlaceDraftConversation: parked({ prompt_text: 'hi' }) },
    undefined,
    false,
  ],
  ['a text with a blank stored draft', { ...TYPED, activeConversation: parked({ prompt_text: ' ' }) }, undefined, true],
  ['two files, both in the draft', { ...TWO_STORED, attachedFileCount: 2 }, undefined, false],
  ['three files, two in the draft', { ...TWO_STORED, attachedFileCount: 3 }, undefined, true],
])('the unload warning for %s', (_name, state, store, warns) => {
  expect(shouldWarnBeforeComposerUnload(state, store)).toBe(warns);
});

test('a draft takes a finished upload once, in place of its label', () => {
  const record = { file_id: 'f', metadata: { source: 'my_file.pdf' } };
  const waiting = buildDraftPayload({ pendingUploadFileNames: ['C:\\docs\\my file.pdf', 'other.pdf'] });
  const merged = mergeAttachmentIntoDraftPayload(mergeAttachmentIntoDraftPayload(waiting, record), record);
  expect(merged).toMatchObject({ file_contents: [record], pending_uploads: [{ file_name: 'other.pdf' }] });
  expect(mergeAttachmentIntoDraftPayload(merged, record, { clearAllPending: true })).not.toHaveProperty(
    'pending_uploads',
  );
});
