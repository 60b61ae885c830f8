import { useQuery } from '@tanstack/react-query';
import { ChatScreen } from '@/chat/ChatScreen';
import { chatPartsQuery } from './sections.web';

export function ChatRoute() {
  // `useQuery` renders this component again only for changes of fields that were read. The screen may read them later,
  // so all are read here.
  const { data, error, isFetching, refetch } = useQuery(chatPartsQuery);
  return <ChatScreen parts={{ data, error, isFetching, refetch }} />;
}
