import { buildAgentRootItems, fetchAgentRunBrowserItems, fetchAgentsForMentions } from '@/core/mentions/sources/agents';
import { buildChatsFolderItems, fetchChatsNamespaceRoot } from '@/core/mentions/sources/chats';
import { buildMediaTypeRootItems, fetchMediaGalleryItems, MENTION_MEDIA_TYPES } from '@/core/mentions/sources/media';
import {
  buildPluginCategoryItems,
  buildPluginRootItems,
  CATEGORY_ROW_PREFIX,
  toSharedPlugins,
} from '@/core/mentions/sources/plugins';
import { fetchTeamNamespaceItems } from '@/core/mentions/sources/team';
import type { MentionNamespace } from '@/core/mentions/types';
import { idAfter } from './browserRows';
import { externalLevels } from './externalLevels';
import { filesLevels } from './filesLevels';
import { knowledgebaseLevels } from './knowledgebaseLevels';
import type { NamespaceLevels } from './levelTypes';

const chatsLevels: NamespaceLevels = {
  async root({ adapter }) {
    const chats = await fetchChatsNamespaceRoot(adapter);
    return { items: chats.items, cache: { chats } };
  },
  async below(folder, { adapter, cache }) {
    const chats = cache.chats ?? (await fetchChatsNamespaceRoot(adapter));
    return { items: buildChatsFolderItems(chats.conversations, chats.folders, folder.id), cache: { chats } };
  },
};

const agentsLevels: NamespaceLevels = {
  async root({ adapter }) {
    const agents = await fetchAgentsForMentions(adapter);
    return { items: buildAgentRootItems(agents), cache: { agents } };
  },
  async below(item, { adapter, cache }) {
    const agents = cache.agents ?? (await fetchAgentsForMentions(adapter));
    const agent = agents.find(({ id }) => id === item.id);
    return { items: agent ? await fetchAgentRunBrowserItems(adapter, agent) : [], cache: { agents } };
  },
};

const pluginsLevels: NamespaceLevels = {
  root: ({ cache: { pluginCatalog = [] } }) => ({ items: buildPluginRootItems(toSharedPlugins(pluginCatalog)) }),
  below({ id }, { cache: { pluginCatalog = [] } }) {
    const category = idAfter(CATEGORY_ROW_PREFIX, id);
    return { items: category ? buildPluginCategoryItems(toSharedPlugins(pluginCatalog), category) : [] };
  },
};

const mediaLevels: NamespaceLevels = {
  // Counting would cost three requests, so these rows go without their subtitles.
  root: () => ({
    items: buildMediaTypeRootItems({ images: 0, music: 0, video: 0 }).map((row) => ({ ...row, subtitle: undefined })),
  }),
  async below({ id }, { adapter }) {
    const mediaType = MENTION_MEDIA_TYPES.find((type) => type === id);
    return { items: mediaType ? await fetchMediaGalleryItems(adapter, mediaType) : [] };
  },
};

const notOffered: NamespaceLevels = { root: () => ({ items: [] }) };

export const NAMESPACE_LEVELS: Record<MentionNamespace, NamespaceLevels> = {
  chats: chatsLevels,
  agents: agentsLevels,
  knowledgebase: knowledgebaseLevels,
  team: { root: async ({ adapter }) => ({ items: await fetchTeamNamespaceItems(adapter) }) },
  plugins: pluginsLevels,
  media: mediaLevels,
  external: externalLevels,
  files: filesLevels,
  onedrive: notOffered,
  'virtual-folder': notOffered,
};
