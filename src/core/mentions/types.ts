import type { MentionData } from './mentionData';

export type MentionNamespace =
  | 'chats'
  | 'agents'
  | 'knowledgebase'
  | 'team'
  | 'plugins'
  | 'media'
  | 'onedrive'
  | 'external'
  | 'virtual-folder'
  | 'files';

/** A piece of context attached to a user message. Sent and stored with exactly these fields. */
export type MentionItem = {
  id: string;
  namespace: MentionNamespace;
  title: string;
  icon: string;
  data: MentionData;
  addedAt: string;
};

/** Made by other clients; this one only counts chips and carries them into drafts and back. */
export type MentionInputChip = Record<string, unknown>;

export type MentionInputSegment =
  | { type: 'text'; text: string }
  | { type: 'mention'; text: string; mention: MentionItem }
  | { type: 'pasted_content' | 'command'; text?: string; [field: string]: unknown };

/** The composer's content with its mentions. */
export type MentionInputValue = {
  plainText: string;
  segments: MentionInputSegment[];
  mentions: MentionItem[];
  pastedContentChips?: MentionInputChip[];
  commandChips?: MentionInputChip[];
};

/** One row of the mention browser. */
export type MentionBrowserItem = {
  id: string;
  title: string;
  subtitle?: string;
  preview?: string;
  icon?: string;
  hasChildren?: boolean;
  childCount?: number;
  /** A heading or a group, which never becomes a mention. */
  isCategory?: boolean;
  timestamp?: string;
  badge?: string;
  badgeVariant?: 'default' | 'success' | 'error';
  thumbnailUrl?: string;
  durationSeconds?: number;
  /** Absent on rows that only lead deeper. */
  mentionData?: MentionData;
};

export type MentionHttpOptions = {
  /** Absent, null and empty values are not sent. */
  params?: Record<string, string | number | boolean | null | undefined>;
  /** For adapters that retry storage requests by themselves. May be ignored. */
  __skipStorageRetry?: boolean;
  /** An accepted status yields a result instead of a failure. May be ignored. */
  validateStatus?: (status: number) => boolean;
};

export type MentionHttpResult = { status: number; data: unknown };

/** How the mention sources reach the portal. */
export type MentionHttpAdapter = {
  get: (path: string, options?: MentionHttpOptions) => Promise<MentionHttpResult>;
  post: (path: string, body: unknown, options?: MentionHttpOptions) => Promise<MentionHttpResult>;
};
