import { memo, useContext } from 'react';
import { resolveBranchModelFromOwnerMessage } from '@/core/dialog/branching/resolveBranchModelFromOwnerMessage';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { BranchNavigator } from './BranchNavigator';
import { RowSettingsContext } from './RowSettingsContext';

type Props = Pick<MessageRow, 'branches'> & { isStreaming?: boolean };

/** The navigator of a row that has alternatives. */
export const RowBranches = memo(function RowBranches({ branches, isStreaming }: Props) {
  const { chatView, catalog, branchSwitchDisabled, switchingBranchOf, onBranchChange } = useContext(RowSettingsContext);
  if (!branches) return null;
  const { placement, owner } = branches;
  const { currentIndex } = placement.state;
  // While an answer is written anew, the stored version's model is not the one that is writing.
  const model = isStreaming
    ? null
    : resolveBranchModelFromOwnerMessage(owner, currentIndex, placement.branchType, catalog);

  return (
    <BranchNavigator
      chatView={chatView}
      state={placement.state}
      branchModel={model}
      disabled={branchSwitchDisabled}
      isSwitching={switchingBranchOf === placement.ownerNodeId}
      onPrevious={() => onBranchChange?.(placement, currentIndex - 1)}
      onNext={() => onBranchChange?.(placement, currentIndex + 1)}
    />
  );
});
