import { asList, asRecord, asText } from '@/core/values/narrow';
import { branchesMissingIn, hasOtherBranches } from './otherBranches';
import { sanitizeExportPayload } from './sanitizeExportPayload';
import { withoutRepeats } from './withoutRepeats';

/** @public */
export const USER_DATA_EXPORT_HEADER = 'x-user-data-export';

export type UserDataExportFile = {
  exportVersion: 1;
  exportDate: string;
  dialogs: unknown[];
  multiDialogs: unknown[];
  agents: unknown[];
  settings: unknown;
};

const LISTS = [
  { phase: 'dialogs', type: 'dialog' },
  { phase: 'multiDialogs', type: 'multi-dialog' },
  { phase: 'agents', type: 'agent' },
] as const;

export type ExportProgress = {
  phase: 'index' | (typeof LISTS)[number]['phase'] | 'settings' | 'complete';
  current: number;
  total: number;
};

export type ExportGetter = (path: string, headers?: Record<string, string>) => Promise<unknown>;

const idsOf = (list: unknown) => asList(list).flatMap((entry) => asText(asRecord(entry)?.id) || []);

/** Reads all of an account's documents, one request at a time. Only a failed index rejects; other failures are skipped. */
export async function runDataExport(
  get: ExportGetter,
  onProgress: (progress: ExportProgress) => void = () => {},
  now = new Date(),
): Promise<UserDataExportFile> {
  const exportDate = now.toISOString();
  const file: UserDataExportFile = {
    exportVersion: 1,
    exportDate,
    dialogs: [],
    multiDialogs: [],
    agents: [],
    settings: null,
  };
  const read = async (query: string) =>
    sanitizeExportPayload(withoutRepeats(await get(`/api/storage?${query}`).catch(() => null)) || null);

  /** A chat's entry is its flat form. The branches that this lacks stand under `dialog`, where the portal stores them. */
  async function readDocument(type: string, id: string): Promise<unknown> {
    const query = `type=${type}&id=${encodeURIComponent(id)}`;
    const document = await read(query);
    const chat = type === 'dialog' ? asRecord(document) : undefined;
    if (!chat || !hasOtherBranches(chat)) return document;
    const dialog = branchesMissingIn(chat, await read(`${query}&raw=true`));
    return dialog.length > 0 ? { ...chat, dialog } : chat;
  }

  onProgress({ phase: 'index', current: 0, total: 1 });
  const index = asRecord(await get('/api/storage?type=index', { [USER_DATA_EXPORT_HEADER]: '1' }));
  // The error has no message, so that the screen shows its translated one.
  if (!index) throw new Error();

  for (const { phase, type } of LISTS) {
    const ids = idsOf(index[phase]);
    for (const [position, id] of ids.entries()) {
      onProgress({ phase, current: position + 1, total: ids.length });
      const document = await readDocument(type, id);
      if (document) file[phase].push(document);
    }
  }

  onProgress({ phase: 'settings', current: 1, total: 1 });
  file.settings = await read('type=settings');
  onProgress({ phase: 'complete', current: 1, total: 1 });
  return file;
}
