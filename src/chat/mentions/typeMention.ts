import { withoutLateMessage } from '@/chat/send/takenContent';
import { openSheet, screenState } from '@/chat/state/screenState';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { shouldOpenMentionSheetOnChange, stripMentionTrigger } from '@/core/mentions/mentionTrigger';
import type { MentionItem } from '@/core/mentions/types';
import { composerMentions } from '@/mentions/useComposerMentions';

/**
 * Takes what the user types, and returns whether it opened the mention sheet. Templates, drafts and edits fill the
 * composer through `changeComposerText`, and so open nothing.
 */
export function handleChangeText(typed: string): boolean {
  const text = withoutLateMessage(typed);
  // An edited message carries no mentions, so there "@" is plain text.
  const opensSheet = !screenState().editTarget && shouldOpenMentionSheetOnChange(composerText(), text);
  changeComposerText(text);
  if (opensSheet) openSheet('mentions');
  return opensSheet;
}

export function handleSelectMention(mention: MentionItem): void {
  composerMentions.addMention(mention);
  const text = stripMentionTrigger(composerText());
  if (text !== composerText()) changeComposerText(text);
}
