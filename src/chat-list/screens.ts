// The routes load this file, and with it both screens.
export { ChatListScreen } from './ChatListScreen';
export { ConversationDetailRoute } from './ConversationDetailRoute';
