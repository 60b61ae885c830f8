import * as chatParts from '@/chat/chatParts';
import { ChatScreen } from '@/chat/ChatScreen';

const HELD = { data: chatParts, error: null, refetch: () => undefined };

export function ChatRoute() {
  return <ChatScreen parts={HELD} />;
}
