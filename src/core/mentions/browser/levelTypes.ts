import type { AgentRecord } from '@/core/agents/agentRecord';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import type { ChatsNamespaceRoot } from '@/core/mentions/sources/chats';
import type { ConnectedFileSource } from '@/core/mentions/sources/connectedFiles';
import type { ExternalSource, ExternalSourceEntry } from '@/core/mentions/sources/externalTrees';
import type { WorkSupportWikiData } from '@/core/mentions/sources/workSupportWiki';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import type { PluginCatalogEntry } from '@/core/tools/types';

export type MentionBrowserLevel = { id: string; title: string; items: MentionBrowserItem[] };

/** What a namespace's root has read, kept for the levels below it. */
export type MentionBrowserCache = {
  chats?: ChatsNamespaceRoot;
  agents?: AgentRecord[];
  kbEntries?: KnowledgebaseEntry[];
  wsp?: WorkSupportWikiData;
  externalSources?: ExternalSource[];
  externalTrees?: ReadonlyMap<string, ExternalSourceEntry[]>;
  fileSources?: ConnectedFileSource[];
  pluginCatalog?: readonly PluginCatalogEntry[];
};

export type LevelContext = { adapter: MentionHttpAdapter; cache: Readonly<MentionBrowserCache> };

/** A loader never writes the cache itself: the browser takes `cache` over only while the load is still current. */
export type LoadedLevel = Partial<MentionBrowserLevel> & { items: MentionBrowserItem[]; cache?: MentionBrowserCache };

/** How the browser walks one namespace. */
export type NamespaceLevels = {
  root: (context: LevelContext) => LoadedLevel | Promise<LoadedLevel>;
  /** Without it, every row opens an empty level. */
  below?: (item: MentionBrowserItem, context: LevelContext) => LoadedLevel | Promise<LoadedLevel>;
  /** Without it, a query only filters the rows that are shown. */
  search?: (query: string, context: LevelContext) => Promise<MentionBrowserItem[]>;
};
