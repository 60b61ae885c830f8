import type { AccountData } from '../storage/AccountData.ts';
import { textOrEmpty } from '../values.ts';

export type Page = { id: string; title: string; content: string; url: string; updatedAt: string; children: Page[] };
export type ExternalSource = { id: string; name: string; type: string; status: string; entries: Page[] };

/** A source of files, which are only their paths. Its folders follow from those. */
export type FileSource = { id: string; label: string; type: string; connectorId: string; paths: string[] };

const listOrEmpty = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export function externalSourcesOf({ records }: AccountData): ExternalSource[] {
  return records['external-sources'].all().filter((source): source is ExternalSource => Array.isArray(source.entries));
}

export function fileSourcesOf({ records }: AccountData): FileSource[] {
  return records['file-sources'].all().filter((source): source is FileSource => Array.isArray(source.paths));
}

export function personalPathsOf({ records }: AccountData): string[] {
  return listOrEmpty(records['personal-files'].get('all')?.paths).map(textOrEmpty);
}

export function contains(text: string, query: string): boolean {
  return text.toLowerCase().includes(query.toLowerCase());
}
