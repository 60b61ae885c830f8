import { useLayoutEffect, useState } from 'react';
import { watchOpenChat } from '@/chat/opening/watchOpenChat';
import { useComposerUploads } from '@/composer/useComposerUploads';
import { useComposerMentions } from '@/mentions/useComposerMentions';

export type ComposerContent = ReturnType<typeof useComposerContent>;

/** The composer's files and mentions, kept in step with the open chat and lent to the roads. */
export function useComposerContent(conversationId: string | null) {
  const content = { uploads: useComposerUploads({ conversationId }), mentions: useComposerMentions() };
  // The roads use only their functions, which never change.
  const [composer] = useState(content);
  useLayoutEffect(() => watchOpenChat(composer), [composer]);
  return content;
}
