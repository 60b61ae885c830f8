import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { spacing } from '@/theme/scales';
import { chatColumn } from '@/ui/layout/chatColumn';
import { UnseenHeading } from '@/ui/text/UnseenHeading';
import { NewChatButton } from './NewChatButton';

export function ChatHeader({ onNewChat }: { onNewChat: () => void }) {
  const { t } = useTranslation();
  return (
    <View style={styles.row}>
      <UnseenHeading>{t('navigation.chat')}</UnseenHeading>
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
