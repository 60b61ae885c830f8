import { describe, expect, test } from 'vitest';
import { createMention } from '@/core/mentions/createMention';
import { isExternalFolderMentionData, isExternalSourceMentionData } from '@/core/mentions/mentionDataGuards';
import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import { adapterOf } from '@/core/mentions/sources/adapter.fixtures';
import { appendReferencesToPrompt } from './appendReferencesToPrompt';
import { buildKbCategoryItems } from './buildKbCategoryItems';
import { mentionsToMediaContextCore, mergeContextReferences, type ContextReference } from './contextReferences';
import {
  attachedFileMentionsFromFileContents,
  buildAttachedFileMention,
  buildExternalVirtualPath,
  hasDirectSourceMention,
  hasInternalFileMention,
} from './fileMentions';
import { isKnowledgebaseMentionData, isTeamSimGroupMentionData } from './mentionDataGuards';
import { isMentionInputComposerEmpty } from './mentionInputValue';
import { fetchOneDriveFolderItems, formatOneDriveFileSize, searchOneDriveItems } from './oneDrive';

test('a category of notes holds only root entries', () => {
  const entries = [
    { entryId: 'top', title: 'Top', category: 'work', summary: 'All of it' },
    { entryId: 'a', title: 'A', parentEntryId: 'top', category: 'work' },
  ];
  expect(buildKbCategoryItems(entries, 'work')).toMatchObject([{ subtitle: 'All of it', childCount: 1 }]);
});

describe('OneDrive', () => {
  test('folders come first, and items without id, name or type are dropped', async () => {
    const file = (name: string) => ({ id: name, name, type: 'file', size: 1536 });
    const items = [
      file('b'),
      file('a'),
      { ...file('z'), type: 'folder' },
      { ...file('c'), type: 'link' },
      file(''),
      null,
    ];
    expect(await fetchOneDriveFolderItems(adapterOf({ '/api/onedrive/browse': { items } }), 'root')).toMatchObject({
      ok: true,
      items: [
        { title: 'z', isCategory: true },
        { title: 'a', subtitle: '1.5 KB', mentionData: { fileId: 'a' } },
        { title: 'b' },
      ],
    });
  });

  test.each([
    [() => Promise.resolve({ status: 403, data: { error: ' ', message: ' No access ' } }), 'No access'],
    [() => Promise.resolve({ status: 500, data: 'oops' }), 'Failed to search OneDrive files'],
    [() => Promise.reject(Object.assign(new Error('500'), { response: { data: { error: 'Expired' } } })), 'Expired'],
    [() => Promise.reject(new Error('Offline')), 'Offline'],
  ])('a failure becomes its message, case %#', async (get, errorMessage) => {
    expect(await searchOneDriveItems({ get, post: get }, 'x')).toEqual({ ok: false, errorMessage });
  });

  test('sizes', () => {
    expect([NaN, 1023, 10_240, 2 ** 40].map(formatOneDriveFileSize)).toEqual(['0 B', '1023 B', '10 KB', '1024 GB']);
  });
});

test("a message's files with an id of any kind become file mentions", () => {
  const records = [{ image_id: 'img' }, { name: 'no id' }, { name: 'b.txt', metadata: { chatAttachmentId: 'att' } }];
  const mentions = attachedFileMentionsFromFileContents(records).map(buildAttachedFileMention);
  expect(mentions).toMatchObject([
    { title: 'attachment', data: { attachmentFileId: 'img' } },
    { title: 'b.txt', data: { attachmentFileId: 'att', chatAttachmentId: 'att' } },
  ]);
  const lists = [mentions, [{ data: { pluginId: 'x' } }], [null, { data: {} }], 'none'];
  expect(lists.map(hasInternalFileMention)).toEqual([true, false, false, false]);
  expect(lists.map(hasDirectSourceMention)).toEqual([true, true, false, false]);
});

describe('media prompt references', () => {
  const reference = (name: string, more: Partial<ContextReference> = {}): ContextReference => ({
    type: 'file',
    id: name,
    name,
    tokenCount: 0,
    ...more,
  });

  test('a resolved mention becomes a reference', async () => {
    const data = { sourceId: 'run', agentId: 'a', agentTitle: 'News', runConversationId: 'run' };
    const mention = createMention({ namespace: 'agents', title: 'News', icon: '', data });
    const resolve = async () => ({ contexts: [{ mention, content: 'hello' }] });
    expect(await mentionsToMediaContextCore([mention], resolve)).toMatchObject([
      { type: 'chat', name: 'Agent: News', tokenCount: 2, metadata: { sourceConversationId: 'run' } },
    ]);
    expect(await mentionsToMediaContextCore([], resolve)).toEqual([]);
  });

  test('web pages count as one by address, others by type and name', () => {
    const web = (name: string) => reference(name, { type: 'web', metadata: { sourceUrl: 'https://a.example' } });
    const merged = mergeContextReferences([web('a'), reference('a')], [web('b'), reference('a'), reference('c')]);
    expect(merged).toEqual([web('a'), reference('a'), reference('c')]);
  });

  const TEXT = 'x'.repeat(100);
  const START = 'Draw\n\nReference Materials:\n--- Referenced File: a ---\n\n--- Referenced Chat: b ---\n';

  test.each([
    [undefined, `${START}${TEXT}\n\n\nUse the above reference materials to inform this request.`],
    [START.length + 30, `${START}${'x'.repeat(16)}...[truncated]`],
    [START.length + 14, `${START}${'x'.repeat(14)}`],
    [27, 'Draw'],
    [3, 'Dra'],
  ])('within %s characters', (maxChars, expected) => {
    const references = [reference('a'), reference('b', { type: 'chat', extractedText: TEXT })];
    expect(appendReferencesToPrompt(' Draw ', references, { maxChars })).toBe(expected);
  });
});

test.each([
  [{ sourceType: 'NextCloud', sourceLabel: ' /Team/ ', path: '//a/b.pdf/' }, 'NextCloud://Team/a/b.pdf'],
  [{ sourceType: 'cifs', path: 'a' }, 'SMB://a'],
  [{ sourceType: 'local' }, 'Files://'],
  [{ sourceType: undefined }, 'Files://'],
])('shows the file %j as %s', (file, path) => {
  expect(buildExternalVirtualPath(file)).toBe(path);
});

test('takes a composer as empty only without text, mentions and chips', () => {
  expect(createMentionInputValueFromText('').segments).toEqual([]);
  expect(isMentionInputComposerEmpty(createMentionInputValueFromText(' '))).toBe(true);
  expect(isMentionInputComposerEmpty({ plainText: 'a' })).toBe(false);
  expect(isMentionInputComposerEmpty({ segments: [{ type: 'command' }] })).toBe(false);
  expect(isMentionInputComposerEmpty({ pastedContentChips: [{}] })).toBe(false);
});

test('tells data records apart by the fields they have, whatever the values', () => {
  const wikiPage = { sourceId: 's', sourceType: 'notion', entryId: 'e', entryTitle: 'T' };
  const member = { teamMemberId: 'm', displayName: 'M' };
  expect([isKnowledgebaseMentionData(wikiPage), isExternalSourceMentionData(wikiPage)]).toEqual([true, true]);
  expect(isExternalFolderMentionData({ connectorId: '', folderPath: '' })).toBe(true);
  expect([member, { ...member, entityType: 'sim_group' }].map(isTeamSimGroupMentionData)).toEqual([false, true]);
});
