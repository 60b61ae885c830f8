/*
 * Walks one namespace at a time, as a stack of levels.
 *
 * Answers come in any order, and a search is sent with every key press. So each load and each search takes a
 * generation number, and its outcome counts only while no later step has advanced that number. A search advances
 * the search generation; opening, going back and resetting advance both.
 */
import { createStore } from 'zustand';
import { rowAction } from '@/core/mentions/browser/browserRows';
import type { LoadedLevel, MentionBrowserCache, MentionBrowserLevel } from '@/core/mentions/browser/levelTypes';
import { NAMESPACE_LEVELS } from '@/core/mentions/browser/namespaceLevels';
import { buildMentionFromItem } from '@/core/mentions/buildMentionFromItem';
import { DEFAULT_NAMESPACE_CONFIGS } from '@/core/mentions/namespaces';
import type { MentionBrowserItem, MentionHttpAdapter, MentionNamespace } from '@/core/mentions/types';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';

const MIN_REMOTE_QUERY_LENGTH = 2;

type MentionBrowserState = {
  /** Null shows the list of namespaces. */
  namespace: MentionNamespace | null;
  levels: MentionBrowserLevel[];
  loading: boolean;
  /** Stays until the next load, or until the user goes back. */
  loadError: string | null;
  searchQuery: string;
  /** Null while the query only filters the level. */
  searchResults: MentionBrowserItem[] | null;
  searching: boolean;
  /** Stays while the next search runs. */
  searchError: string | null;
};

const NO_SEARCH = { searchResults: null, searching: false, searchError: null };
const AT_REST = { ...NO_SEARCH, loading: false, loadError: null, searchQuery: '' };

export function createMentionBrowser(adapter: MentionHttpAdapter) {
  const store = createStore<MentionBrowserState>(() => ({ ...AT_REST, namespace: null, levels: [] }));
  const { getState, setState } = store;
  const cache: MentionBrowserCache = {};
  const context = { adapter, cache };
  let loadGeneration = 0;
  let searchGeneration = 0;

  /** Drops whatever is still on its way. */
  function step(change: Partial<MentionBrowserState>): void {
    loadGeneration++;
    searchGeneration++;
    setState({ ...AT_REST, ...change });
  }

  async function pushLevel(id: string, title: string, load: () => LoadedLevel | Promise<LoadedLevel>): Promise<void> {
    const generation = loadGeneration;
    try {
      const { cache: read, ...level } = await load();
      if (generation !== loadGeneration) return;
      Object.assign(cache, read);
      setState({ levels: [...getState().levels, { id, title, ...level }], loading: false, searchError: null });
    } catch (error) {
      if (generation !== loadGeneration) return;
      setState({ loading: false, loadError: failureText(error, translate('common.chat.mentions.loadFailed')) });
    }
  }

  async function openNamespace(namespace: MentionNamespace, title: string): Promise<void> {
    step({ namespace, levels: [], loading: true });
    await pushLevel('root', title, () => NAMESPACE_LEVELS[namespace].root(context));
  }

  async function navigateInto(item: MentionBrowserItem): Promise<void> {
    const { namespace } = getState();
    if (!namespace || rowAction(item) === 'none') return;
    step({ loading: true });
    await pushLevel(item.id, item.title, () => NAMESPACE_LEVELS[namespace].below?.(item, context) ?? { items: [] });
  }

  function reset(): void {
    step({ namespace: null, levels: [] });
  }

  function navigateBack(): void {
    const { levels } = getState();
    if (levels.length > 1) step({ levels: levels.slice(0, -1) });
    else reset();
  }

  /** Every failure is tried again from the namespace's root. */
  async function retry(): Promise<void> {
    const { namespace } = getState();
    if (!namespace) return;
    await openNamespace(namespace, DEFAULT_NAMESPACE_CONFIGS.find(({ id }) => id === namespace)?.label ?? namespace);
  }

  async function setSearchQuery(searchQuery: string): Promise<void> {
    const { namespace } = getState();
    const search = namespace && NAMESPACE_LEVELS[namespace].search;
    const query = searchQuery.trim();
    const generation = ++searchGeneration;
    if (!search || query.length < MIN_REMOTE_QUERY_LENGTH) return setState({ ...NO_SEARCH, searchQuery });

    setState({ searchQuery, searching: true });
    const outcome = await search(query, context).then(
      (searchResults) => ({ searchResults }),
      (error: unknown) => ({
        searchResults: [],
        searchError: failureText(error, translate('common.chat.mentions.searchFailed')),
      }),
    );
    if (generation === searchGeneration) setState({ ...NO_SEARCH, ...outcome });
  }

  function selectItem(item: MentionBrowserItem) {
    const { namespace } = getState();
    return namespace ? buildMentionFromItem(namespace, item) : undefined;
  }

  function setPluginCatalog(catalog: readonly PluginCatalogEntry[]): void {
    cache.pluginCatalog = catalog;
  }

  const actions = {
    openNamespace,
    navigateInto,
    navigateBack,
    retry,
    reset,
    setSearchQuery,
    selectItem,
    setPluginCatalog,
  };
  return { store, actions };
}
