import { StyleSheet, useWindowDimensions, View } from 'react-native';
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

/** From this width on, the longest title fits between the buttons while it stays centred. */
const ROOMY_WIDTH = 380;

type Props = { activeTab: ChatListTab; refreshing: boolean; onRefresh: () => void; onOpenFilter: () => void };

export function ChatListHeader({ activeTab, refreshing, onRefresh, onOpenFilter }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isRoomy = useWindowDimensions().width >= ROOMY_WIDTH;
  const back = (
    <HeaderCircleButton accessibilityLabel={t('common.back')} onPress={() => goBackOr('/(tabs)/chat')}>
      <IconChevronLeft size={22} color={colors.text} />
    </HeaderCircleButton>
  );
  const actions = (
    <View style={[styles.actions, isRoomy && styles.overhanging]}>
      {!canPullToRefresh && (
        <HeaderCircleButton accessibilityLabel={t('common.ui.refresh')} onPress={onRefresh}>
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

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: spacing.sm },
  overhanging: { position: 'absolute', right: 0 },
});
