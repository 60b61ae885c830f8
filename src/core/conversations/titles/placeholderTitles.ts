/** What a conversation is called, in each language of the service, until it gets a title of its own. */
export const PLACEHOLDER_NEW_CONVERSATION_TITLES: readonly string[] = [
  'New Conversation',
  'New conversation',
  'Neue Konversation',
  'Nueva conversación',
  'Nouvelle conversation',
  'Nuova conversazione',
  'Nova conversa',
  'Nieuwe conversatie',
  'Ny konversation',
  'Ny samtale',
  'Uusi keskustelu',
  'Новый разговор',
  '新しい会話',
  '새 대화',
  '新对话',
  '新對話',
];

const placeholderTitles = new Set(PLACEHOLDER_NEW_CONVERSATION_TITLES);

export function isPlaceholderNewConversationTitle(title: string | null | undefined): boolean {
  return typeof title === 'string' && placeholderTitles.has(title.trim());
}
