export type ConversationMenuActionKey = 'share' | 'info' | 'rename' | 'pin' | 'unpin' | 'delete' | 'move';

export function getSidebarConversationMenuActionKeys(isPinned: boolean): ConversationMenuActionKey[] {
  return ['share', 'info', 'rename', isPinned ? 'unpin' : 'pin', 'delete'];
}

export function getConversationMenuActionKeys(isPinned: boolean): ConversationMenuActionKey[] {
  return [...getSidebarConversationMenuActionKeys(isPinned), 'move'];
}
