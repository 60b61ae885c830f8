import { isExternalSourceMentionData } from '@/core/mentions/mentionDataGuards';
import {
  buildExternalSourceEntryItems,
  buildExternalSourceParentSelectItem,
  buildExternalSourceRootItems,
  EXTERNAL_SOURCE_ROW_PREFIX,
  searchExternalSourceItems,
} from '@/core/mentions/sources/externalSources';
import {
  fetchExternalSources,
  fetchExternalSourceTree,
  findExternalSourceEntryById,
  subPagesOf,
  WORK_SUPPORT_WIKI_TYPE,
} from '@/core/mentions/sources/externalTrees';
import { idAfter } from './browserRows';
import type { LevelContext, NamespaceLevels } from './levelTypes';

/** A source's tree is read once in the life of a browser. */
async function treeOf(sourceId: string, { adapter, cache }: LevelContext) {
  const tree = cache.externalTrees?.get(sourceId) ?? (await fetchExternalSourceTree(adapter, sourceId));
  return { tree, cache: { externalTrees: new Map(cache.externalTrees).set(sourceId, tree) } };
}

export const externalLevels: NamespaceLevels = {
  async root({ adapter }) {
    const externalSources = await fetchExternalSources(adapter);
    return { items: buildExternalSourceRootItems(externalSources), cache: { externalSources } };
  },

  async below({ id, mentionData }, context) {
    const openedId = idAfter(EXTERNAL_SOURCE_ROW_PREFIX, id);
    if (openedId !== undefined) {
      const { tree, cache } = await treeOf(openedId, context);
      const type = context.cache.externalSources?.find((source) => source.id === openedId)?.type;
      return { items: buildExternalSourceEntryItems(tree, openedId, type || WORK_SUPPORT_WIKI_TYPE), cache };
    }
    if (!mentionData || !isExternalSourceMentionData(mentionData)) return { items: [] };

    const { sourceId, sourceType, entryId } = mentionData;
    const { tree, cache } = await treeOf(sourceId, context);
    const entry = findExternalSourceEntryById(tree, entryId);
    if (!entry) return { items: [], cache };
    const children = buildExternalSourceEntryItems(subPagesOf(entry), sourceId, sourceType);
    return { items: [buildExternalSourceParentSelectItem(entry, sourceId, sourceType), ...children], cache };
  },

  search: (query, { adapter, cache }) =>
    searchExternalSourceItems(adapter, query, new Map(cache.externalSources?.map((source) => [source.id, source]))),
};
