import { useEffect, useEffectEvent, useState } from 'react';
import { fetchConversation } from '@/api/storage/conversations';
import { calculateMobileConversationStats } from '@/core/conversations/stats/calculateConversationStats';
import { stripToolBlocksForStats } from '@/core/conversations/stats/textCleaners';
import type { ConversationStats } from '@/core/conversations/stats/types';
import type { Conversation } from '@/core/conversations/types';

type Outcome = { stats: ConversationStats } | { failure: unknown };
type Finished = Pick<Conversation, 'id' | 'messages'> & { outcome: Outcome };

async function loadStats(conversation: Conversation): Promise<Outcome> {
  try {
    // A row of a list carries no messages.
    const source = conversation.messages.length > 0 ? conversation : await fetchConversation(conversation.id);
    return { stats: calculateMobileConversationStats(source, stripToolBlocksForStats) };
  } catch (failure) {
    return { failure };
  }
}

/** Nothing while it loads. It loads again when the conversation gains messages, not when only its title changes. */
export function useConversationStats(conversation: Conversation): Outcome | undefined {
  const { id, messages } = conversation;
  const [finished, setFinished] = useState<Finished>();
  const load = useEffectEvent(() => loadStats(conversation));

  useEffect(() => {
    let cancelled = false;
    void load().then((outcome) => {
      if (!cancelled) setFinished({ id, messages, outcome });
    });
    return () => {
      cancelled = true;
    };
  }, [id, messages]);

  return finished?.id === id && finished.messages === messages ? finished.outcome : undefined;
}
