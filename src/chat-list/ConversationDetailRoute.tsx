import { LegendList } from '@legendapp/list/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Platform, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useConversation } from '@/api/sharedQueries';
import type { ChatMessage } from '@/core/messages/types';
import { spacing } from '@/theme/scales';
import { useContentColumn } from '@/ui/layout/ContentColumn';
import { CHAT_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { ScreenFrame } from '@/ui/layout/ScreenFrame';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { ReadOnlyBubble } from './read-only/ReadOnlyBubble';
import { ReadOnlyHeading } from './read-only/ReadOnlyHeading';

const NO_MESSAGES: ChatMessage[] = [];
const ESTIMATED_BUBBLE_HEIGHT = 120;

/** One stored conversation, read only, with a button that continues it in the chat. */
export function ConversationDetailRoute() {
  return (
    <ScreenFrame scroll={false} maxContentWidth={CHAT_CONTENT_MAX_WIDTH} contentStyle={styles.frame}>
      <ConversationView />
    </ScreenFrame>
  );
}

function ConversationView() {
  const { id } = useLocalSearchParams<{ id?: string }>();
  const { bottom } = useSafeAreaInsets();
  const query = useConversation(id);
  return (
    <>
      <ScrollFade />
      <LegendList
        data={query.data?.messages ?? NO_MESSAGES}
        keyExtractor={(message, index) => message.nodeId || String(index)}
        renderItem={({ item }) => <ReadOnlyBubble message={item} />}
        recycleItems={false}
        estimatedItemSize={ESTIMATED_BUBBLE_HEIGHT}
        ListHeaderComponent={<ReadOnlyHeading id={id} query={query} />}
        // On Android a touch focuses a selectable text, which the list would then pull into view.
        {...(Platform.OS === 'android' && { scrollsChildToFocus: false })}
        style={styles.list}
        contentContainerStyle={[useContentColumn(), styles.content, { paddingBottom: bottom }]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  frame: { padding: 0 },
  list: { flex: 1 },
  content: { paddingLeft: spacing.lg, paddingRight: spacing.lg },
});
