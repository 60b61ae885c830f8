export { ConversationDetailRoute as default } from '@/chat-list/ConversationDetailRoute';
