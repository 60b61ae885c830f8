export { ChatListScreen as default } from '@/chat-list/ChatListScreen';
