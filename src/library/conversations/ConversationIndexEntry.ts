import type { ConversationMetadata } from '@/core/conversations/types';

/** One row of the conversation index. Older rows use the second name of each pair. */
export type ConversationIndexEntry = {
  id: string;
  title?: string;
  folderId?: string | number | null;
  dialogFolder?: string | number | null;
  creation_timestamp?: string;
  createTime?: string;
  last_modified_timestamp?: string;
  timestamp?: string;
  temperature?: number;
  selectedTemperature?: number;
  last_user_activity_timestamp?: string;
  metadata?: ConversationMetadata;
  owner?: string;
  plugins?: string[];
  prompt?: string;
  pseudonymization?: boolean;
  encryption?: boolean;
  saved?: boolean;
};
