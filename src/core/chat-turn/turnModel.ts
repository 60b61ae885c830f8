import type { Conversation } from '@/core/conversations/types';
import { resolveModelForDisplay } from '@/core/models/modelChoice';
import { AUTO_MODEL_ID } from '@/core/models/autoModel';
import { isKnownCatalogModel } from '@/core/models/modelCatalog';
import { resolveConversationModelId } from '@/core/models/resolveConversationModelId';
import type { ModelEntry } from '@/core/models/types';

type Catalog = readonly ModelEntry[];

export function resolveDisplayedModel(catalog: Catalog, modelId: string): ModelEntry | undefined {
  return resolveModelForDisplay(catalog, modelId) ?? catalog[0];
}

/** The selected model while the portal offers it, else the one that the conversation goes on with. */
export function resolveTurnModel(
  selectedId: string,
  context: { catalog: Catalog; conversation?: Conversation; defaultModelId: string },
): ModelEntry | undefined {
  const isOffered = isKnownCatalogModel(selectedId, context.catalog);
  const modelId = isOffered ? selectedId : (resolveConversationModelId(context) ?? AUTO_MODEL_ID);
  return resolveDisplayedModel(context.catalog, modelId);
}
