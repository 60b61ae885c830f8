import { memo, useContext } from 'react';
import { resolveBranchModelFromOwnerMessage } from '@/core/dialog/branching/resolveBranchModelFromOwnerMessage';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { BranchNavigator } from './BranchNavigator';
import { RowSettingsContext } from './RowSettingsContext';

/** The navigator of a row that has alternatives. */
export const RowBranches = memo(function RowBranches({ branches }: Pick<MessageRow, 'branches'>) {
  const { chatView, catalog, branchSwitchDisabled, onBranchChange } = useContext(RowSettingsContext);
  if (!branches) return null;
  const { placement, owner } = branches;
  const { currentIndex } = placement.state;

  return (
    <BranchNavigator
      chatView={chatView}
      state={placement.state}
      branchModel={resolveBranchModelFromOwnerMessage(owner, currentIndex, placement.branchType, catalog)}
      disabled={branchSwitchDisabled}
      onPrevious={() => onBranchChange?.(placement, currentIndex - 1)}
      onNext={() => onBranchChange?.(placement, currentIndex + 1)}
    />
  );
});
