import { expect, it } from 'vitest';
import { branchedDialog } from '@/core/dialog/dialogs.fixtures';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import { answer } from '@/core/messages/messages.fixtures';
import { needsRawDialogForMidEdit } from './needsRawDialogForMidEdit';

it('needs the stored dialog for an answer without id and in a chat with branches', () => {
  const parent = answer('A', { nodeId: 'A' });
  expect(needsRawDialogForMidEdit([parent], parent)).toBe(false);
  expect(needsRawDialogForMidEdit([], answer('A'))).toBe(true);
  expect(needsRawDialogForMidEdit(flattenRawDialogToMessages(branchedDialog()), parent)).toBe(true);
});
