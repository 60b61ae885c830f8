import { asList, asRecord, isRecord } from '@/core/values/narrow';
import type { KnowledgeContext } from './knowledgeContextType';
import type { KnowledgeToggles } from './types';

/** Its presence among the file namespaces is how a context says that images are wanted. */
const MEDIA_NAMESPACE = 'media';
const DOCUMENT_NAMESPACES = ['onedrive', 'external'];

export function buildKnowledgeContextFromMobileToggles(input: {
  toggles: KnowledgeToggles;
  memoryState?: string;
  globalKnowledgeGrounding?: boolean;
  selectedGroundingSources?: readonly string[];
  pendingAttachmentCount?: number;
}): KnowledgeContext {
  const { toggles, selectedGroundingSources: sources } = input;
  const attachmentCount = Math.max(0, input.pendingAttachmentCount ?? 0);
  return {
    version: 1,
    memories: { state: input.memoryState ?? (toggles.memories ? 'enabled' : 'disabled') },
    pastChats: { auto: false, selectedIds: [] },
    knowledgebase: { auto: toggles.knowledgebase, selectedIds: [], selectedPaths: [] },
    files: {
      auto: toggles.files || toggles.images,
      selectedIds: [],
      namespaces: toggles.images ? [MEDIA_NAMESPACE, ...DOCUMENT_NAMESPACES] : [...DOCUMENT_NAMESPACES],
    },
    currentAttachments: { include: attachmentCount > 0, count: attachmentCount },
    webResearch: {
      enabled: input.globalKnowledgeGrounding === true && toggles.webResearch,
      controlledBy: 'grounding',
      ...(sources?.length ? { selectedSources: [...sources] } : {}),
    },
  };
}

/** Takes a context as it was stored with a message, so any part of it may be missing. */
export function knowledgeContextToMobileToggles(context: unknown): KnowledgeToggles {
  if (!isRecord(context)) {
    return { webResearch: false, knowledgebase: false, files: false, images: false, memories: false };
  }
  const files = asRecord(context.files);
  const usesFiles = Boolean(files?.auto);
  const wantsImages = asList(files?.namespaces).includes(MEDIA_NAMESPACE);
  return {
    webResearch: Boolean(asRecord(context.webResearch)?.enabled),
    knowledgebase: Boolean(asRecord(context.knowledgebase)?.auto),
    files: usesFiles && !wantsImages,
    images: usesFiles && wantsImages,
    memories: asRecord(context.memories)?.state !== 'disabled',
  };
}

function isInUse(source: { auto: boolean; selectedIds: string[] }): boolean {
  return source.auto || source.selectedIds.length > 0;
}

/** Whether an answer may draw on anything of the user's own. */
export function isPrivateKnowledgeContextActive(context: KnowledgeContext): boolean {
  const { memories, pastChats, knowledgebase, files, currentAttachments } = context;
  return (
    memories.state !== 'disabled' ||
    [pastChats, knowledgebase, files].some(isInUse) ||
    Boolean(knowledgebase.selectedPaths?.length) ||
    (currentAttachments.include && currentAttachments.count > 0)
  );
}

export function resolveKnowledgeGroundingFlag(input: {
  globalKnowledgeGrounding?: boolean;
  toggles: KnowledgeToggles;
  knowledgeContext: KnowledgeContext;
}): boolean {
  const researchesWeb = input.globalKnowledgeGrounding === true && input.toggles.webResearch;
  return researchesWeb || isPrivateKnowledgeContextActive(input.knowledgeContext);
}
