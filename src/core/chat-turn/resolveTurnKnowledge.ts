import type { ChatMessage } from '@/core/messages/types';
import { resolveSelectedGroundingSources } from '@/core/settings/groundingSources';
import {
  buildKnowledgeContextFromMobileToggles,
  resolveKnowledgeGroundingFlag,
} from '@/core/settings/knowledgeContext';
import type { KnowledgeContext } from '@/core/settings/knowledgeContextType';
import type { KnowledgeToggles, SettingsDocument } from '@/core/settings/types';

export type TurnKnowledge = {
  knowledgeGrounding: boolean;
  groundingUserInitiated: boolean;
  knowledgeContext: KnowledgeContext;
  groundingSources: string[] | undefined;
};

/** What a turn may draw on. An edited or regenerated message keeps what it was first sent with. */
export function resolveTurnKnowledge(input: {
  toggles: KnowledgeToggles;
  globalSettings?: SettingsDocument | null;
  groundingSourceIds: readonly string[];
  userMessage: ChatMessage;
  attachmentCount: number;
}): TurnKnowledge {
  const { toggles, userMessage } = input;
  const globalKnowledgeGrounding = input.globalSettings?.knowledgeGrounding !== false;
  const webResearchEnabled = globalKnowledgeGrounding && toggles.webResearch;
  const groundingSources = resolveSelectedGroundingSources({
    webResearchEnabled,
    storedSourceIds: input.groundingSourceIds,
  });
  const knowledgeContext = buildKnowledgeContextFromMobileToggles({
    toggles,
    globalKnowledgeGrounding,
    selectedGroundingSources: groundingSources,
    pendingAttachmentCount: input.attachmentCount,
  });
  return {
    knowledgeGrounding:
      typeof userMessage.knowledgeGrounding === 'boolean'
        ? userMessage.knowledgeGrounding
        : resolveKnowledgeGroundingFlag({ globalKnowledgeGrounding, toggles, knowledgeContext }),
    groundingUserInitiated: webResearchEnabled,
    knowledgeContext: userMessage.knowledgeContext ?? knowledgeContext,
    groundingSources,
  };
}
