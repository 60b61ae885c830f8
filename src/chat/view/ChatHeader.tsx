import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useOpenChatTitle } from '@/state/chatTitle';
import { spacing } from '@/theme/scales';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { useKeyboardShown } from '@/ui/keyboard/useKeyboardShown';
import { chatColumn } from '@/ui/layout/chatColumn';
import { VisuallyHiddenHeading } from '@/ui/text/VisuallyHiddenHeading';
import { NewChatButton } from './NewChatButton';

/** Only a phone held sideways has a lower window. Above its keyboard the composer needs the header's room. */
const LOW_WINDOW = 480;

export function ChatHeader({ onNewChat }: { onNewChat: () => void }) {
  const isLow = useWindowDimensions().height < LOW_WINDOW;
  const isCovered = useKeyboardShown() && isLow;
  return (
    <View>
      <VisuallyHiddenHeading>{useOpenChatTitle()}</VisuallyHiddenHeading>
      {!isCovered && (
        <View style={styles.row}>
          <DrawerToggleButton />
          <View style={styles.spacer} />
          <NewChatButton onPress={onNewChat} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...chatColumn,
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: spacing.lg,
  },
  spacer: { flex: 1 },
});
