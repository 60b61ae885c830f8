import { StyleSheet, View } from 'react-native';
import { useOpenChatTitle } from '@/state/chatTitle';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { spacing } from '@/theme/scales';
import { useKeyboardShown } from '@/ui/keyboard/useKeyboardShown';
import { chatColumn } from '@/ui/layout/chatColumn';
import { UnseenHeading } from '@/ui/text/UnseenHeading';
import { NewChatButton } from './NewChatButton';

export const CHAT_HEADER_HEIGHT = 64;

type Props = {
  onNewChat: () => void;
  /** Above a phone's keyboard the composer may need the header's room. */
  fits: boolean;
};

export function ChatHeader({ onNewChat, fits }: Props) {
  const keyboardShown = useKeyboardShown();
  return (
    <View>
      <UnseenHeading>{useOpenChatTitle()}</UnseenHeading>
      {(fits || !keyboardShown) && (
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
    height: CHAT_HEADER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: spacing.lg,
  },
  spacer: { flex: 1 },
});
