import type { BranchType } from '@/core/dialog/types';
import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage, MessageModel } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { trimmedText } from '@/core/values/narrow';

function firstName(...candidates: unknown[]): string | undefined {
  return trimmedText(candidates.find((candidate) => typeof candidate === 'string'));
}

/** The model behind one alternative: its catalog entry while that is enabled, else what the message says of it. */
export function resolveBranchModelFromOwnerMessage(
  owner: ChatMessage,
  branchIndex: number,
  branchType: BranchType,
  catalog: readonly ModelEntry[],
): ModelEntry | MessageModel | null {
  const branch = responsesWithRole(owner, branchType)[branchIndex] ?? responsesOf(owner)[branchIndex];
  if (!branch) return null;
  const { metadata, model } = branch;
  const enabled = catalog.filter((entry) => entry.enabled !== false);
  const withId = (id?: string) => enabled.find((entry) => entry.id === id);
  const withName = (name?: string) => enabled.find((entry) => entry.name.trim().toLowerCase() === name?.toLowerCase());

  const modelId = trimmedText(metadata?.modelId) ?? trimmedText(branch.modelId);
  if (modelId) {
    return (
      withId(modelId) ?? { id: modelId, name: firstName(metadata?.modelName, metadata?.name, model?.name) ?? modelId }
    );
  }

  const id = trimmedText(model?.id);
  if (id) {
    const name = trimmedText(model?.name);
    return withId(id) ?? withName(name) ?? { id, name: name ?? id };
  }

  const name = trimmedText(model?.name) ?? firstName(metadata?.modelName, metadata?.name);
  return name ? (withName(name) ?? { id: name, name }) : null;
}
