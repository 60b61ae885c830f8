import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import type { ChatView } from '@/core/settings/types';

export type UserMenuId = 'edit' | 'copy' | 'info';

export type UserMenuHandlers = {
  onEdit?: (message: ChatMessage) => void;
  onCopy: (text: string) => void;
  onInfo?: (message: ChatMessage) => void;
};

const IMAGES = { edit: 'pencil', copy: 'doc.on.doc', info: 'info.circle' } as const;

export function buildUserMenuActions(chatView: ChatView, titles: Record<UserMenuId, string>) {
  const ids: UserMenuId[] = chatView === 'advanced' ? ['edit', 'copy', 'info'] : ['copy'];
  return ids.map((id) => ({ id, title: titles[id], image: IMAGES[id] }));
}

export function handleUserMenuAction(id: string, message: ChatMessage, handlers: UserMenuHandlers): void {
  if (id === 'edit') handlers.onEdit?.(message);
  else if (id === 'copy') handlers.onCopy(messageText(message));
  else if (id === 'info') handlers.onInfo?.(message);
}
