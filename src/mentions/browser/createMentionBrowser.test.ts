import { describe, expect, test } from 'vitest';
import { filterItemsByQuery } from '@/core/mentions/browser/browserRows';
import type { MentionHttpOptions, MentionHttpResult, MentionNamespace } from '@/core/mentions/types';
import { signedInPortal } from '@/testing/signedInPortal';
import { seededRandom } from '@/testing/unreliableNetwork';
import { createMentionBrowser } from './createMentionBrowser';
import { appendQueryParams, mobileMentionHttp } from './mobileMentionHttp';

type Browser = ReturnType<typeof createMentionBrowser>;

function shownRows({ store }: Browser) {
  const { searchResults, levels, searchQuery } = store.getState();
  return searchResults ?? filterItemsByQuery(levels.at(-1)?.items ?? [], searchQuery);
}

function rowOf(browser: Browser, title: string) {
  const row = shownRows(browser).find((candidate) => candidate.title === title);
  if (!row)
    throw new Error(
      `No row "${title}" among ${shownRows(browser)
        .map((other) => other.title)
        .join(', ')}`,
    );
  return row;
}

/** Opens the namespace and takes the steps: a row's title, or "?" and a query. */
async function walk(namespace: MentionNamespace, steps: string[]): Promise<Browser> {
  const browser = createMentionBrowser(mobileMentionHttp);
  const { actions } = browser;
  actions.setPluginCatalog([{ id: 'email', name: 'Email', category: 'communication' }]);
  await actions.openNamespace(namespace, 'Root');
  for (const step of steps) {
    await (step.startsWith('?') ? actions.setSearchQuery(step.slice(1)) : actions.navigateInto(rowOf(browser, step)));
  }
  return browser;
}

describe('at the local portal', () => {
  const WIKI = ['Work Support Wiki', 'Billing'];
  const NEWS = 'Morning news digest';

  test.each<[MentionNamespace, string[], string, [string, string, string], object]>([
    ['chats', ['Travel'], 'Trip to Lisbon', ['chats', 'Trip to Lisbon', 'IconMessages'], { folderName: 'Travel' }],
    ['agents', [NEWS], `Reference Agent: ${NEWS}`, ['agents', NEWS, 'IconRobot'], { agentTitle: NEWS }],
    ['agents', [NEWS], NEWS, ['agents', `${NEWS} - ${NEWS}`, 'IconRobot'], { runStatus: 'success' }],
    [
      'knowledgebase',
      ['Shared with me'],
      'Brand colours',
      ['knowledgebase', 'Brand colours', 'IconDatabase'],
      { isShared: true },
    ],
    [
      'knowledgebase',
      ['My Notes', 'Projects'],
      'Select: Projects',
      ['knowledgebase', 'Projects', 'IconDatabase'],
      { childCount: 3 },
    ],
    ['knowledgebase', WIKI, 'Select: Billing', ['external', 'Billing', 'IconBook'], { entryId: 'billing' }],
    ['team', [], 'Tom', ['team', 'Tom', 'IconUsers'], { includeContext: { chatHistory: true, memories: false } }],
    ['plugins', ['Communication'], 'Email', ['plugins', 'Email', 'IconPuzzle'], { pluginId: 'email' }],
    ['media', ['Music'], 'Night drive', ['media', 'Night drive', 'IconMusic'], { mediaType: 'music' }],
    ['external', ['Product notes'], 'Roadmap', ['external', 'Roadmap', 'IconWorld'], { sourceType: 'notion' }],
    [
      'external',
      ['?unused'],
      'Partial refunds',
      ['external', 'Partial refunds', 'IconWorld'],
      { entryId: 'partial-refunds' },
    ],
    ['files', [], 'Media Assets', ['virtual-folder', 'Media Assets', 'IconPhoto'], { folderKind: 'media_assets' }],
    [
      'files',
      ['Office server', 'Reports'],
      'Select “Reports”',
      ['files', 'Reports', 'IconFolder'],
      { sourceId: 'connector-server' },
    ],
    [
      'files',
      ['Team cloud', 'Reports'],
      'Q1 results.pdf',
      ['files', 'Q1 results.pdf', 'IconWorld'],
      { sourceLabel: 'Team cloud' },
    ],
    [
      'files',
      ['?arch'],
      'Archive',
      ['files', 'Archive', 'IconFolder'],
      { folderPath: 'Reports/Archive', fileCount: 1 },
    ],
    [
      'files',
      ['?hotel'],
      'Lisbon hotel.pdf',
      ['files', 'Lisbon hotel.pdf', 'IconFile'],
      { path: 'Receipts/Lisbon hotel.pdf' },
    ],
    ['files', [], 'Team cloud', ['files', 'Team cloud', 'IconCloud'], { folderName: 'Team cloud', folderPath: '' }],
  ])('%s %j: "%s" becomes its mention', async (opened, steps, picked, [namespace, title, icon], data) => {
    await signedInPortal();
    const browser = await walk(opened, steps);
    expect(browser.actions.selectItem(rowOf(browser, picked))).toMatchObject({ namespace, title, icon, data });
  });

  test('the note on more files neither opens a level nor becomes a mention', async () => {
    await signedInPortal();
    const browser = await walk('files', ['Team cloud', 'Scans', '… more files (narrow with search)']);
    expect(browser.store.getState().levels.map(({ title }) => title)).toEqual(['Root', 'Team cloud', 'Scans']);
    expect(browser.actions.selectItem(rowOf(browser, '… more files (narrow with search)'))).toBeUndefined();
  });

  test('the wiki and the connected sources are optional', async () => {
    const { control } = await signedInPortal();
    control.addFault(
      { path: '/api/external-sources*', status: 500 },
      { path: '*/connected-file-sources', status: 500 },
    );
    expect(shownRows(await walk('knowledgebase', []))[0]?.title).toBe('My Notes');
    expect(shownRows(await walk('files', []))).toHaveLength(5);
  });

  test("a search's error ends with the next query, a load's only with a retry from the root", async () => {
    const { control } = await signedInPortal();
    control.switchOn('search-429');
    const browser = await walk('external', ['?over']);
    const { store, actions } = browser;
    expect(store.getState()).toMatchObject({ searchError: 'Too many requests', searchResults: [] });
    await actions.setSearchQuery(' s ');
    expect(store.getState()).toMatchObject({ searchError: null, searchResults: null });

    control.addFault({ path: '*/tree', status: 500, body: { error: 'No tree' }, times: 1 });
    await actions.navigateInto(rowOf(browser, 'Support wiki'));
    await actions.setSearchQuery('over');
    expect(store.getState().loadError).toBe('No tree');
    await actions.retry();
    expect(store.getState()).toMatchObject({ loadError: null, searchQuery: '', levels: [{ title: 'External' }] });
  });
});

/** Every answer names its request, and waits until the test lets it go, in an order of the test's choosing. */
function heldAdapter(random: () => number) {
  const held: (() => void)[] = [];
  function get(path: string, options?: MentionHttpOptions) {
    const title = appendQueryParams(path, options);
    const data = {
      sources: ['a', 'b'].map((id) => ({ id, name: `${title} ${id}` })),
      entries: [{ id: 'page', title }],
      results: [{ entry: { title } }],
    };
    return new Promise<MentionHttpResult>((resolve, reject) =>
      held.push(() => (random() < 0.2 ? reject(new Error(title)) : resolve({ status: 200, data }))),
    );
  }
  async function releaseOne() {
    held.splice(Math.floor(random() * held.length), 1)[0]?.();
    await new Promise((resolve) => setImmediate(resolve));
  }
  return { adapter: { get, post: (path: string) => get(path) }, held, releaseOne };
}

test.each(Array.from({ length: 30 }, (_, seed) => seed))(
  'seed %i: what shows belongs to the last step',
  async (seed) => {
    const random = seededRandom(seed);
    const { adapter, held, releaseOne } = heldAdapter(random);
    const browser = createMentionBrowser(adapter);
    const { store, actions } = browser;

    /** Takes a random step, and returns the request that its rows or its error must come from. */
    function takeStep(): string | undefined {
      const { namespace, levels, loading, loadError } = store.getState();
      const roll = random();
      if (!namespace || roll < 0.15) {
        void actions.openNamespace('external', 'Root');
        return '/api/external-sources';
      }
      if (roll < 0.45 || loading || loadError) {
        (roll < 0.25 ? actions.reset : actions.navigateBack)();
        return undefined;
      }
      const source = levels.length === 1 && levels[0]?.items[roll < 0.55 ? 0 : 1];
      if (source && roll < 0.65) {
        void actions.navigateInto(source);
        return `/api/external-sources/${source.id.slice(-1)}/tree`;
      }
      const query = `q${Math.floor(roll * 1e6)}`;
      void actions.setSearchQuery(query);
      return `/api/external-sources/search?q=${query}`;
    }

    for (let round = 0; round < 20; round++) {
      for (let step = 0; step < 4; step++) {
        takeStep();
        if (random() < 0.6) await releaseOne();
      }
      const request = takeStep();
      const rightAfter = store.getState();
      do await releaseOne();
      while (held.length > 0);

      const state = store.getState();
      const shown = state.searchError ?? state.loadError ?? shownRows(browser)[0]?.title.replace(/ a$/, '');
      expect(request === undefined ? state : shown).toBe(request ?? rightAfter);
      expect(state).toMatchObject({ loading: false, searching: false });
    }
  },
);
