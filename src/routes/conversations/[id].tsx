import { chatListScreen } from '@/frame/lazyScreens';

export default chatListScreen('ConversationDetailRoute');
