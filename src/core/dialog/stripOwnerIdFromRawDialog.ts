import type { RawDialog } from './types';

export function stripOwnerIdFromRawDialog(raw: RawDialog): RawDialog {
  const { owner_id: _ownerId, ...document } = raw;
  return document;
}
