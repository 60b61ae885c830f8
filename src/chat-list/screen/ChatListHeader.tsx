import { StyleSheet, View } from 'react-native';
import type { ChatListTab } from '@/chat-list/chatListPreferences';
import { useTranslation } from '@/i18n/useTranslation';
import { goBackOr } from '@/state/goBackOr';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { HeaderCircleButton } from '@/ui/buttons/HeaderCircleButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconChevronLeft, IconFilter, IconRefresh } from '@/ui/icons';
import { ScreenHeader } from '@/ui/layout/ScreenHeader';
import { canPullToRefresh } from '@/ui/list/canPullToRefresh';

type Props = { activeTab: ChatListTab; refreshing: boolean; onRefresh: () => void; onOpenFilter: () => void };

export function ChatListHeader({ activeTab, refreshing, onRefresh, onOpenFilter }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const back = (
    <HeaderCircleButton accessibilityLabel={t('common.back')} onPress={() => goBackOr('/(tabs)/chat')}>
      <IconChevronLeft size={22} color={colors.text} />
    </HeaderCircleButton>
  );
  const actions = (
    <View style={styles.actions}>
      {!canPullToRefresh && (
        <HeaderCircleButton accessibilityLabel={t('common.chatList.refresh')} onPress={onRefresh}>
          {refreshing ? <Spinner /> : <IconRefresh size={20} color={colors.text} />}
        </HeaderCircleButton>
      )}
      <HeaderCircleButton accessibilityLabel={t('common.chatList.filter.sortBy')} onPress={onOpenFilter}>
        <IconFilter size={20} color={colors.text} />
      </HeaderCircleButton>
    </View>
  );
  return <ScreenHeader title={t(`common.chatList.${activeTab}Title`)} leading={back} action={actions} />;
}

// A second button grows out of the slot to the left, so the title stays centred.
const styles = StyleSheet.create({
  actions: { position: 'absolute', right: 0, flexDirection: 'row', gap: spacing.sm },
});
