import { describe, expect, test, vi } from 'vitest';
import { readAgents } from '@/core/agents/agentRecord';
import { NAMESPACE_LEVELS } from '@/core/mentions/browser/namespaceLevels';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { adapterOf } from './adapter.fixtures';
import { fetchAgentRunBrowserItems, fetchAgentsForMentions } from './agents';
import { buildChatsFolderItems, fetchChatsNamespaceRoot } from './chats';
import { buildExternalFilesTreeItems } from './connectedFiles';
import { fetchExternalSources } from './externalTrees';
import { extractConversationIndex } from './indexRows';
import { buildKbChildEntryItems } from './knowledgebaseEntries';
import { fetchKnowledgebaseMentionIndex } from './knowledgebaseIndex';
import { buildMediaGalleryItem } from './media';
import { buildTeamNamespaceItems } from './team';

const INDEX = '/api/storage?type=index';
const SETTINGS = '/api/storage?type=settings';
const AGENTS = '/api/storage?type=agent';

const titles = (rows: MentionBrowserItem[]) => rows.map(({ title }) => title);
const lines = (rows: MentionBrowserItem[]) => rows.map(({ title, subtitle }) => `${title} / ${subtitle}`);
const chat = (title: string, day: number, more = {}) => ({
  id: title,
  title,
  last_modified_timestamp: new Date(2026, 0, day).toISOString(),
  ...more,
});

describe('chats', () => {
  test.each([
    [[{ id: 'a' }, null, { id: 'deleted', metadata: { retention: { softDeletedAt: '2026-01-15T09:00:00Z' } } }]],
    [{ dialogs: [{ id: 'a' }] }],
    [{ conversations: [{ id: 'a' }] }],
    [{ x: { id: 'a' }, y: {} }],
  ])('the index is read from %j', (data) => expect(extractConversationIndex(data)).toMatchObject([{ id: 'a' }]));

  test('the root lists the folders, then the unfiled chats with the latest first', async () => {
    const dialogs = [
      chat('no time', 1, { last_modified_timestamp: 'soon' }),
      chat('filed', 1, { dialogFolder: ' work ', folderId: 'empty' }),
      chat('blank folder wins', 2, { dialogFolder: '', folderId: 'work' }),
      chat('lost folder', 3, { folderId: 'gone' }),
      chat(' New conversation ', 4, { folderId: 'work' }),
    ];
    const dialogFolders = [{ id: 'work', name: 'Work' }, null, { id: 'empty', name: 'Empty' }];
    const root = await fetchChatsNamespaceRoot(adapterOf({ [INDEX]: { dialogs }, [SETTINGS]: { dialogFolders } }));

    expect(lines(root.items.slice(0, 2))).toEqual(['Work / 1 conversation', 'Empty / 0 conversations']);
    expect(titles(root.items.slice(2))).toEqual(['lost folder', 'blank folder wins', 'no time']);
    expect(root.items.at(-1)?.subtitle).toBeUndefined();
    expect(buildChatsFolderItems(root.conversations, root.folders, 'work')).toMatchObject([
      { mentionData: { conversationId: 'filed', folderId: 'work', folderName: 'Work', messageCount: 0 } },
    ]);
  });

  test('failed settings cost only the folders, a failed index fails the root, and 50 chats are listed', async () => {
    const dialogs = Array.from({ length: 60 }, (_, day) => chat(`day ${day}`, day));
    const { items } = await fetchChatsNamespaceRoot(adapterOf({ [INDEX]: dialogs, [SETTINGS]: new Error('busy') }));
    expect([items.length, items.at(-1)?.title]).toEqual([50, 'day 10']);
    await expect(fetchChatsNamespaceRoot(adapterOf({ [INDEX]: new Error('busy') }))).rejects.toThrow('busy');
  });
});

describe('agents and team', () => {
  const member = (id: string, config = {}, more = {}) => ({
    id,
    title: id,
    teamMemberConfig: { enabled: true, ...config },
    ...more,
  });
  const list = [{ id: '1', title: 'Plan 10' }, member('Mara'), { id: '2', title: 'plan 2' }];

  test.each([[list], [{ items: list }], [{ data: list }]])('agents come in form %#, without the team', async (data) => {
    const agents = await fetchAgentsForMentions(adapterOf({ [AGENTS]: data }));
    expect(agents.map(({ title }) => title)).toEqual(['plan 2', 'Plan 10']);
  });

  test('a run carries its status as a badge', async () => {
    const runs = ['success', 'failure', 'running', undefined].map((executionStatus, index) =>
      chat(`run ${index}`, 9 - index, { metadata: { agentId: 'a', executionStatus } }),
    );
    const rows = await fetchAgentRunBrowserItems(adapterOf({ [INDEX]: [chat('other', 9), ...runs] }), { id: 'a' });
    expect(rows.map(({ badge, badgeVariant }) => [badge, badgeVariant])).toEqual([
      ['Agent', 'default'],
      ['success', 'success'],
      ['failure', 'error'],
      ['running', 'default'],
      [undefined, 'default'],
    ]);
  });

  test("the team stands under its headings, and only an owner's saved groups are listed", () => {
    const panelMembers = ['Tom', 'b', 'c', 'd', 'e'].map((agentId) => ({ agentId }));
    const reviewPanelPresets = [
      { name: ' ' },
      { id: 'g', name: 'Panel', panelMembers, linkedKnowledgebaseEntries: [1] },
    ];
    const agents = readAgents([
      member('Tom', { memberType: 'persona', role: 'Customer', department: 'Sales' }),
      member('Plan 2', {}, { collaborationConfig: { reviewPanelPresets } }),
      member('plan 10'),
    ]);
    expect(lines(buildTeamNamespaceItems(agents))).toEqual([
      'Members / 2 members',
      'plan 10 / No role defined',
      'Plan 2 / No role defined',
      'Sims / 1 sim',
      'Tom / Customer • Sales',
    ]);
    expect(buildTeamNamespaceItems(agents, 'Plan 2').slice(0, 2)).toMatchObject([
      { title: 'SIM Groups', subtitle: '1 saved group' },
      {
        id: 'sim-group:Plan 2:g',
        subtitle: 'SIM group • 5 Sims • Parallel feedback • 1 KB link',
        preview: 'Saved SIM group for Plan 2: Tom, b, c, +2 more',
      },
    ]);
  });
});

describe('knowledge base', () => {
  test('a server that always has more is read 20 times', async () => {
    const fetchPage = vi.fn(async () => ({ entries: [{ entryId: 'a' }], pagination: { hasMore: true } }));
    expect(await fetchKnowledgebaseMentionIndex(fetchPage)).toHaveLength(20);
    expect(fetchPage).toHaveBeenLastCalledWith(expect.objectContaining({ offset: 9500, lightweight: true }));
  });

  test('children go by their sort order, then by title', () => {
    const entries = [
      { entryId: 'top', title: 'Top' },
      { entryId: 'a', title: 'A', parentEntryId: 'top', sortOrder: 1 },
      { entryId: 'c', title: 'C', parentEntryId: 'top', entryType: 'folder' },
      { entryId: 'b', title: 'B', parentEntryId: 'top' },
    ];
    expect(buildKbChildEntryItems(entries, 'top')).toMatchObject([
      { title: 'B', icon: 'IconFile' },
      { title: 'C', icon: 'IconFolder', hasChildren: false },
      { title: 'A' },
    ]);
  });
});

test.each([[[{ id: 7 }]], [{ sources: [{ id: 7 }] }], [{ sources: null, data: [{ id: 7 }] }]])(
  'external sources are read from %j',
  async (answer) => {
    expect(await fetchExternalSources(adapterOf({ '/api/external-sources': answer }))).toMatchObject([{ id: '7' }]);
  },
);

test('a media item without title, id or height still has a row', () => {
  expect(buildMediaGalleryItem({ width: 4, provider: 'x', created_at: 'never' }, 'video')).toMatchObject({
    id: '',
    title: 'Videos item',
    subtitle: 'x',
    mentionData: { dimensions: undefined },
  });
});

test.each([
  ['a/Reports/', 'Select “Reports”'],
  ['/', 'Select “/”'],
])('the folder %s is offered whole, and one without a count has no badge', (path, title) => {
  const tree = { dirs: [{ name: 'x', path: 'x' }], files: [], filesTruncated: false };
  expect(buildExternalFilesTreeItems(tree, { connectorId: 'c', sourceLabel: 'Cloud' }, path)).toMatchObject([
    { title },
    { title: 'x', badge: undefined },
  ]);
});

test.each([
  [undefined],
  [7],
  [{ sources: 3, entries: 'x' }],
  [[null, {}]],
  [{ sources: [null, {}], entries: [7, {}] }],
])('no namespace fails on the answer %j, at its root or below', async (data) => {
  const answer = async () => ({ status: 200, data });
  const context = { adapter: { get: answer, post: answer }, cache: {} };
  for (const { root, below, search } of Object.values(NAMESPACE_LEVELS)) {
    const { items } = await root(context);
    const levels = await Promise.all(items.map(async (item) => below?.(item, context)));
    const rows = [
      ...items,
      ...levels.flatMap((level) => level?.items ?? []),
      ...((await search?.('re', context)) ?? []),
    ];
    expect(rows.filter(({ title }) => typeof title !== 'string')).toEqual([]);
  }
});
