import { memo, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useStore, type StoreApi } from 'zustand';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { MESSAGE_ROW_GAP } from '@/core/message-list/scrollRules';
import { spacing } from '@/theme/scales';
import { AssistantRow } from './AssistantRow';
import { UserRow } from './UserRow';

type Props = { row: MessageRow; answerRoom: StoreApi<number> };

export const ChatMessageItem = memo(function ChatMessageItem({ row, answerRoom }: Props) {
  // The reserved space stays until another row follows. Dropping it at the end would make a short answer jump.
  const [hasStreamed, setHasStreamed] = useState(false);
  if (row.isStreaming && !hasStreamed) setHasStreamed(true);
  const minHeight = useStore(answerRoom, (room) => (hasStreamed && row.isLast ? room : undefined));

  // A row with this id stays mounted while it is selected. An answer that grows has none: it would slow down whoever
  // reads further up.
  const id = Platform.OS === 'web' && !row.isStreaming ? `message-${row.index}` : undefined;
  const Row = row.message.role === 'user' ? UserRow : AssistantRow;
  return (
    <View id={id} style={[styles.item, { minHeight }]}>
      <Row row={row} />
    </View>
  );
});

// The list cuts off what reaches out of a row, as a focus ring does, so the margins are the row's own. With a `gap` of
// its own, the list stops that much short of its end in a browser.
const styles = StyleSheet.create({ item: { paddingHorizontal: spacing.lg, paddingBottom: MESSAGE_ROW_GAP } });
