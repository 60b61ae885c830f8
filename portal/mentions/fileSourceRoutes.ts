import { posix } from 'node:path';
import { json, Refusal } from '../http/reply.ts';
import { requireText, route, type SignedInCall } from '../http/route.ts';
import { omit } from '../values.ts';
import { contains, fileSourcesOf, personalPathsOf } from './sourceRecords.ts';

const MAX_LISTED_FILES = 20;

const nameOf = (path: string) => posix.basename(path);
const parentOf = (path: string) => path.split('/').slice(0, -1).join('/');

/** Every folder at any depth, with the number of files below it. */
function foldersOf(paths: string[]) {
  const counts = new Map<string, number>();
  for (const path of paths) {
    for (let folder = parentOf(path); folder; folder = parentOf(folder)) {
      counts.set(folder, (counts.get(folder) ?? 0) + 1);
    }
  }
  return [...counts].map(([path, fileCount]) => ({ name: nameOf(path), path, fileCount }));
}

function readLimit(value: unknown): number {
  const limit = Number(value);
  if (!Number.isInteger(limit) || limit < 1) throw new Refusal(400, '"limit" must be a whole number above 0');
  return limit;
}

function readFolder({ data, url }: SignedInCall) {
  const { connectorId, sourceId, path = '' } = Object.fromEntries(url.searchParams);
  const source = fileSourcesOf(data).find((one) => (sourceId ? one.id === sourceId : one.connectorId === connectorId));
  if (!source) throw new Refusal(404, 'Source not found');
  const files = source.paths
    .filter((file) => parentOf(file) === path)
    .map((file) => ({ fileKey: `${source.connectorId}:${file}`, fileName: nameOf(file), path: file }));
  return json({
    dirs: foldersOf(source.paths).filter((folder) => parentOf(folder.path) === path),
    files: files.slice(0, MAX_LISTED_FILES),
    filesTruncated: files.length > MAX_LISTED_FILES,
  });
}

function searchFolders({ data, url }: SignedInCall) {
  const parameters = Object.fromEntries(url.searchParams);
  const query = requireText(parameters, 'q');
  const folders = fileSourcesOf(data).flatMap(({ paths, connectorId, label, type }) =>
    foldersOf(paths)
      .filter(({ name }) => contains(name, query))
      .map((folder) => ({ ...folder, connectorId, sourceLabel: label, datasourceType: type })),
  );
  return json({ folders: folders.slice(0, readLimit(parameters.limit)) });
}

function searchFiles({ data, body }: SignedInCall) {
  const query = requireText(body, 'query');
  const personal = personalPathsOf(data).map((path) => ({ id: `personal:${path}`, path, sourceType: 'personal_file' }));
  const external = fileSourcesOf(data).flatMap(({ paths, connectorId }) =>
    paths.map((path) => ({ id: `${connectorId}:${path}`, path, sourceType: 'external_file_ref' })),
  );
  const results = [...personal, ...(body.includeExternal === true ? external : [])]
    .map((file) => ({ ...file, title: nameOf(file.path), preview: file.path }))
    .filter(({ title }) => contains(title, query))
    .map((hit) => ({ ...hit, score: query.length / hit.title.length }))
    .toSorted((a, b) => b.score - a.score);
  return json({ results: results.slice(0, readLimit(body.limit)) });
}

/** The personal files stand in for the drive, and an item's path is its id. */
function driveItems({ data }: SignedInCall) {
  const paths = personalPathsOf(data);
  return [
    ...foldersOf(paths).map(({ path, name }) => ({ id: path, name, type: 'folder' })),
    ...paths.map((path) => ({ id: path, name: nameOf(path), type: 'file', size: 0 })),
  ];
}

function browseDrive(call: SignedInCall) {
  const folderId = call.url.searchParams.get('folderId') ?? '';
  return json({ items: driveItems(call).filter(({ id }) => parentOf(id) === folderId) });
}

function searchDrive(call: SignedInCall) {
  const query = requireText(Object.fromEntries(call.url.searchParams), 'query');
  return json({ items: driveItems(call).filter(({ name }) => contains(name, query)) });
}

export const fileSourceRoutes = [
  route('GET', '/api/knowledgebase/connected-file-sources', ({ data }) =>
    json({ sources: fileSourcesOf(data).map((source) => omit(source, ['paths'])) }),
  ),
  route('GET', '/api/external-files/tree', readFolder),
  route('GET', '/api/external-files/folder-search', searchFolders),
  route('POST', '/api/search/files', searchFiles),
  route('GET', '/api/onedrive/browse', browseDrive),
  route('GET', '/api/onedrive/search', searchDrive),
];
