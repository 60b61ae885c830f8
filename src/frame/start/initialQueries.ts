import {
  conversationQuery,
  conversationsQuery,
  modelsQuery,
  publicConfigQuery,
  settingsQuery,
} from '@/api/sharedQueries';

/** What the chat and the sidebar are built of, in the order in which a start asks for it. */
export const initialQueries = (openChatId: string | null) => [
  conversationsQuery,
  settingsQuery,
  ...(openChatId ? [conversationQuery(openChatId)] : []),
  publicConfigQuery,
  modelsQuery,
];
