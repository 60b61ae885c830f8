import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { getAnswerRoom, MESSAGE_ROW_GAP } from '@/core/message-list/scrollRules';
import { spacing } from '@/theme/scales';
import { AssistantRow } from './AssistantRow';
import { UserRow } from './UserRow';

type Props = { row: MessageRow; getListHeight: () => number };

export const ChatMessageItem = memo(function ChatMessageItem({ row, getListHeight }: Props) {
  // The reserved space stays until another row follows. Dropping it at the end would make a short answer jump.
  const [room, setRoom] = useState<number>();
  if (row.isStreaming && room === undefined) setRoom(getAnswerRoom(getListHeight()));

  const Row = row.message.role === 'user' ? UserRow : AssistantRow;
  return (
    <View style={[styles.item, row.isLast && { minHeight: room }]}>
      <Row row={row} />
    </View>
  );
});

// The list cuts off what reaches out of a row, as a focus ring does, so the margins are the row's own. With a `gap` of
// its own, the list stops that much short of its end in a browser.
const styles = StyleSheet.create({ item: { paddingHorizontal: spacing.lg, paddingBottom: MESSAGE_ROW_GAP } });
