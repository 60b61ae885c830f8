import { StyleSheet, View } from 'react-native';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { spacing } from '@/theme/scales';
import { chatColumn } from '@/ui/layout/chatColumn';
import { NewChatButton } from './NewChatButton';

export function ChatHeader({ onNewChat }: { onNewChat: () => void }) {
  return (
    <View style={styles.row}>
      <DrawerToggleButton />
      <View style={styles.spacer} />
      <NewChatButton onPress={onNewChat} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...chatColumn,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  spacer: { flex: 1 },
});
