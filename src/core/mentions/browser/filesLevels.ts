import { isExternalFolderMentionData } from '@/core/mentions/mentionDataGuards';
import {
  buildConnectedSourceRow,
  buildExternalFilesTreeItems,
  fetchConnectedFileSources,
  fetchExternalFilesTree,
  type FilesFolderContext,
} from '@/core/mentions/sources/connectedFiles';
import {
  buildFileHitItems,
  buildFolderHitItems,
  buildInstantSourceMatches,
  searchExternalFolderHits,
  searchFileHits,
} from '@/core/mentions/sources/fileSearch';
import { buildMyFilesGroupRows } from '@/core/mentions/sources/virtualFolders';
import type { NamespaceLevels } from './levelTypes';

export const filesLevels: NamespaceLevels = {
  async root({ adapter }) {
    // The fixed folders work without connected sources, so a failed read doesn't hide them.
    const fileSources = await fetchConnectedFileSources(adapter).catch(() => []);
    const sourceRows = fileSources.map((source) => buildConnectedSourceRow(source, fileSources.length > 1));
    return { items: [...sourceRows, ...buildMyFilesGroupRows()], cache: { fileSources } };
  },

  async below({ title, mentionData }, { adapter }) {
    if (!mentionData || !isExternalFolderMentionData(mentionData)) return { items: [] };
    // The row's data names its source. Its id doesn't: two sources can both have "dir:Reports".
    const { connectorId, sourceLabel = title, datasourceType, datasourceId, folderPath } = mentionData;
    const context: FilesFolderContext = { connectorId, sourceLabel, datasourceType, datasourceId };
    const tree = await fetchExternalFilesTree(adapter, connectorId, folderPath, datasourceId);
    return { items: buildExternalFilesTreeItems(tree, context, folderPath) };
  },

  async search(query, { adapter, cache }) {
    const [folders, files] = await Promise.all([
      searchExternalFolderHits(adapter, query),
      searchFileHits(adapter, query),
    ]);
    return [
      ...buildInstantSourceMatches(cache.fileSources ?? [], buildMyFilesGroupRows(), query),
      ...buildFolderHitItems(folders),
      ...buildFileHitItems(files),
    ];
  },
};
