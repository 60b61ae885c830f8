/** What a user message carries under `knowledgeContext`: the sources its answer may draw on. */
export type KnowledgeContext = {
  version: 1;
  memories: { state: string };
  pastChats: { auto: boolean; selectedIds: string[] };
  knowledgebase: { auto: boolean; selectedIds: string[]; selectedPaths?: string[] };
  files: { auto: boolean; selectedIds: string[]; namespaces: string[] };
  currentAttachments: { include: boolean; count: number };
  webResearch: { enabled: boolean; controlledBy: 'grounding'; selectedSources?: string[] };
};
