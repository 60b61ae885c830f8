import { useEffect } from 'react';
import { closeSheet, screenState, useScreenState, viewRequests } from '@/chat/state/screenState';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { MentionSheet } from '@/mentions/MentionSheet';
import { typeBehindMention } from './typeBehindMention';
import { handleSelectMention } from './typeMention';

function handleClose(): void {
  // If the chat or the screen was left, the sheet has lost its slot already, and its closing must not move the focus.
  const holdsSlot = screenState().sheet === 'mentions';
  closeSheet('mentions');
  if (holdsSlot) viewRequests.emit('focusComposer');
}

/** The mention sheet in the screen's slot. It interrupts typing, so the focus goes back to the composer. */
export function ChatMentionSheet({ plugins }: { plugins: readonly PluginCatalogEntry[] }) {
  const visible = useScreenState((state) => state.sheet === 'mentions');
  useEffect(() => (visible ? typeBehindMention(handleClose) : undefined), [visible]);

  return (
    <MentionSheet visible={visible} pluginCatalog={plugins} onSelect={handleSelectMention} onClose={handleClose} />
  );
}
