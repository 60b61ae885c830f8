import type { Collection, DataFolder } from '../storage/DataFolder.ts';
import { isRecord } from '../values.ts';

export const MEDIA_TYPES = ['image', 'music', 'video'] as const;
export type MediaType = (typeof MEDIA_TYPES)[number];
/** Only a chat can ask for a 3D model, and it yields no library item. */
export type RunType = MediaType | 'model3d';

/** What is known of an item before it is made. */
export type ItemDetails = {
  title?: string;
  prompt?: string;
  provider?: string;
  style?: string;
  lyrics?: string;
  /** Width by height. */
  aspect?: number;
};

export type MediaItem = ItemDetails & {
  id: string;
  type: MediaType;
  createdAt: string;
  /** The lists name no thumbnail or cover, as for items that the hosted portal has none for. */
  lacksThumbnail?: boolean;
  lacksDuration?: boolean;
  expiryDisabled?: boolean;
};

export type Run = {
  id: string;
  type: RunType;
  status: 'pending' | 'processing' | 'completed' | 'failed' | 'cancelled';
  progress: number;
  createdAt: string;
  startedAt?: string;
  completedAt?: string;
  error?: string;
  outputIds?: string[];
  details: ItemDetails;
  count: number;
  /** How the run advances. Without it, the run stays as it is until a test changes it. */
  course?: { percentPerStep: number; stepMs: number; fails?: boolean };
  /** The run has left the list of all runs, but a chat can still read it by its id. */
  isArchived?: boolean;
};

/** A gallery when its type is `image`, else a playlist. */
export type MediaCollection = {
  id: string;
  type: MediaType;
  name: string;
  createdAt: string;
  entries: { id: string; mediaId: string }[];
};

export type MediaShare = { id: string; shortId: string; mediaId: string; title?: string };

export type MediaRecords = {
  items: Collection<MediaItem>;
  runs: Collection<Run>;
  collections: Collection<MediaCollection>;
  shares: Collection<MediaShare>;
};

export function openMediaRecords(folder: DataFolder, ownerId: string): MediaRecords {
  function open<T>(name: string, fields: (keyof T & string)[]) {
    const isSound = (value: unknown): value is T => isRecord(value) && fields.every((field) => field in value);
    return folder.collection(`users/${ownerId}/media-${name}`, isSound);
  }
  return {
    items: open<MediaItem>('items', ['id', 'type', 'createdAt']),
    runs: open<Run>('runs', ['id', 'type', 'status', 'createdAt', 'details']),
    collections: open<MediaCollection>('collections', ['id', 'type', 'createdAt', 'entries']),
    shares: open<MediaShare>('shares', ['id', 'shortId', 'mediaId']),
  };
}

export function isActive({ status }: Run): boolean {
  return status === 'pending' || status === 'processing';
}

/** Of two records from the same millisecond, the one added later comes first. */
export function newestFirst<T extends { createdAt: string }>(records: T[]): T[] {
  return records.toReversed().sort((a, b) => b.createdAt.localeCompare(a.createdAt));
}
