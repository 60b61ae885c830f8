import { datasourceIconName, datasourceScheme } from '@/core/mentions/datasources';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asRecord, asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { idText, recordsAt } from './answerLists';

/** The `sourceType` of a file in a connected source. Any other value marks a personal file. */
export const EXTERNAL_FILE_REF = 'external_file_ref';

export type ConnectedFileSource = { id: string; label: string; type?: string; connectorId?: string };

type Folder = { name: string; path: string; fileCount?: number };

/** One folder level of a connected source. */
type ExternalFilesTree = {
  dirs: Folder[];
  files: { fileKey: string; fileName: string; path?: string }[];
  filesTruncated: boolean;
};

/** Names the connected source that a folder belongs to. */
export type FilesFolderContext = {
  connectorId: string;
  sourceLabel: string;
  datasourceType?: string;
  datasourceId?: string;
};

const MORE_FILES_ROW: MentionBrowserItem = {
  id: 'more-files',
  title: '… more files (narrow with search)',
  icon: 'IconDots',
  hasChildren: false,
  isCategory: true,
};

/** This row is only a note: it opens nothing and mentions nothing. */
export function isMoreFilesRow(item: MentionBrowserItem): boolean {
  return item.id === MORE_FILES_ROW.id && item.isCategory === true && !item.hasChildren;
}

export async function fetchConnectedFileSources(adapter: MentionHttpAdapter): Promise<ConnectedFileSource[]> {
  const { data } = await adapter.get('/api/knowledgebase/connected-file-sources');
  return recordsAt(data, 'sources').map(({ id, label, type, connectorId }) => ({
    id: idText(id),
    label: asText(label) ?? '',
    type: asText(type),
    connectorId: asText(connectorId),
  }));
}

export function buildConnectedSourceRow(source: ConnectedFileSource, showScheme: boolean): MentionBrowserItem {
  const { id, label, type, connectorId = '' } = source;
  return {
    id: `source:${id}`,
    title: label,
    subtitle: showScheme ? `${datasourceScheme(type)} · connected source` : 'Connected file source',
    icon: datasourceIconName(type),
    hasChildren: true,
    mentionData: {
      sourceId: id,
      connectorId,
      folderPath: '',
      sourceLabel: label,
      datasourceType: type,
      datasourceId: id,
    },
  };
}

export function readFolder({ name, path, fileCount }: UnknownRecord): Folder {
  return { name: asText(name) ?? '', path: asText(path) ?? '', fileCount: finiteNumber(fileCount) };
}

export async function fetchExternalFilesTree(
  adapter: MentionHttpAdapter,
  connectorId?: string,
  path?: string,
  sourceId?: string,
): Promise<ExternalFilesTree> {
  const { data } = await adapter.get('/api/external-files/tree', { params: { connectorId, path, sourceId } });
  return {
    dirs: recordsAt(data, 'dirs').map(readFolder),
    files: recordsAt(data, 'files').map((file) => ({
      fileKey: idText(file.fileKey),
      fileName: asText(file.fileName) ?? '',
      path: asText(file.path),
    })),
    filesTruncated: Boolean(asRecord(data)?.filesTruncated),
  };
}

function wholeFolderRow(context: FilesFolderContext, folderPath: string): MentionBrowserItem {
  const folderName = folderPath.split('/').filter(Boolean).at(-1) ?? folderPath;
  return {
    id: `select-folder:${folderPath}`,
    title: `Select “${folderName}”`,
    subtitle: 'Mention this whole folder — browse subfolders below',
    icon: 'IconFolderCheck',
    hasChildren: false,
    mentionData: { ...context, sourceId: context.connectorId, folderPath, folderName },
  };
}

export function buildExternalFilesTreeItems(
  tree: ExternalFilesTree,
  context: FilesFolderContext,
  folderPath: string,
): MentionBrowserItem[] {
  const folders = tree.dirs.map(({ name, path, fileCount }) => ({
    id: `dir:${path}`,
    title: name,
    subtitle: context.sourceLabel,
    icon: 'IconFolder',
    hasChildren: true,
    badge: fileCount?.toString(),
    mentionData: { ...context, sourceId: context.connectorId, folderPath: path, folderName: name, fileCount },
  }));
  const files = tree.files.map((file) => ({
    id: `file:${file.fileKey}`,
    title: file.fileName,
    subtitle: file.path,
    icon: 'IconFile',
    hasChildren: false,
    mentionData: { ...context, ...file, sourceId: file.fileKey, sourceType: EXTERNAL_FILE_REF },
  }));
  return [
    ...(folderPath ? [wholeFolderRow(context, folderPath)] : []),
    ...folders,
    ...files,
    ...(tree.filesTruncated ? [MORE_FILES_ROW] : []),
  ];
}
