/*
 * The flat form of a chat that an export reads begins at the shown version of the first message, and a long chat may
 * come without all that was said in its other branches. Only the branched form holds every text.
 */
import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import { walkNodes } from '@/core/dialog/dialogTree';
import type { DialogNode, RawDialog } from '@/core/dialog/types';
import { asRecord, asText, finiteNumber, isNonEmptyList, recordsIn, type UnknownRecord } from '@/core/values/narrow';

const totalOf = (metadata: unknown) => storedBranchTotal(asRecord(metadata));

/** `chat` is the flat form without its repeats: whatever is left under a message's `responses` is another branch. */
export function hasOtherBranches(chat: UnknownRecord): boolean {
  const hasOtherRoots = totalOf(chat.dialogBranchMetadata) > 1 || (finiteNumber(chat.activeDialogIndex) ?? 0) > 0;
  return (
    hasOtherRoots ||
    recordsIn(chat.messages).some(
      ({ responses, userBranchMetadata, assistantBranchMetadata }) =>
        isNonEmptyList(responses) || totalOf(userBranchMetadata) > 1 || totalOf(assistantBranchMetadata) > 1,
    )
  );
}

/** A message from before the portal gave them ids is known by its text. */
const identityOf = ({ nodeId, text, content }: UnknownRecord) => asText(nodeId) || asText(text ?? content);

/** The branches of the branched form that the flat one lacks, each as it is stored, with all that was said below it. */
export function branchesMissingIn(chat: UnknownRecord, branched: unknown): DialogNode[] {
  const messages = recordsIn(chat.messages);
  for (const { responses } of messages) messages.push(...recordsIn(responses));
  const known = new Set(messages.map(identityOf));

  const covered = new Set<DialogNode>();
  const missing: DialogNode[] = [];
  for (const { node, parent } of walkNodes((asRecord(branched) as RawDialog | undefined)?.dialog)) {
    const isCovered = parent !== undefined && covered.has(parent.node);
    if (!isCovered && known.has(identityOf(node))) continue;
    covered.add(node);
    if (!isCovered) missing.push(node);
  }
  return missing;
}
