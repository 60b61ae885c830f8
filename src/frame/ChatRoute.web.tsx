import { useQuery } from '@tanstack/react-query';
import { ChatScreen } from '@/chat/ChatScreen';
import { chatPartsQuery } from './sections.web';

export function ChatRoute() {
  // A query's result renders this component only for changes of fields that have been read, and the screen may not have
  // read them yet.
  const { data, error, isFetching, refetch } = useQuery(chatPartsQuery);
  return <ChatScreen parts={{ data, error, isFetching, refetch }} />;
}
