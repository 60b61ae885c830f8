import { parseTime } from '@/core/time/parseTime';
import { compareDisplayNames } from '@/core/values/compareDisplayNames';

export type FilesSurfaceItem = {
  name: string;
  isFolder?: boolean;
  sizeBytes?: number;
  dateAdded?: string;
  dateModified?: string;
  kind?: string;
  source?: string;
};

const KIND_ORDER = ['image', 'model', 'doc', 'video', 'audio', 'other'];
const ASCENDING = 1;
const DESCENDING = -1;

function kindRank({ kind }: FilesSurfaceItem): number {
  const rank = KIND_ORDER.indexOf(kind ?? 'other');
  return rank === -1 ? KIND_ORDER.length : rank;
}

/** A missing value comes last in both directions. */
function compareKnownFirst(a: number | undefined, b: number | undefined, direction: number): number {
  if (a === undefined || b === undefined) return Number(a === undefined) - Number(b === undefined);
  return direction * (a - b);
}

/** Folders always lead. An unknown sort value orders by name. */
export function compareFilesSurfaceItems(a: FilesSurfaceItem, b: FilesSurfaceItem, sort?: string): number {
  if (Boolean(a.isFolder) !== Boolean(b.isFolder)) return a.isFolder ? -1 : 1;
  const direction = sort?.endsWith('_desc') ? DESCENDING : ASCENDING;

  switch (sort) {
    case 'name_desc':
      return compareDisplayNames(b.name, a.name);
    case 'size_asc':
    case 'size_desc':
      return compareKnownFirst(a.sizeBytes, b.sizeBytes, direction);
    case 'dateAdded_asc':
    case 'dateAdded_desc':
      return compareKnownFirst(parseTime(a.dateAdded), parseTime(b.dateAdded), direction);
    case 'dateModified_asc':
    case 'dateModified_desc':
      return compareKnownFirst(parseTime(a.dateModified), parseTime(b.dateModified), direction);
    case 'type':
      return kindRank(a) - kindRank(b) || compareDisplayNames(a.name, b.name);
    case 'source':
      return compareDisplayNames(a.source, b.source) || compareDisplayNames(a.name, b.name);
    case 'relevance':
      return 0;
    default:
      return compareDisplayNames(a.name, b.name);
  }
}
