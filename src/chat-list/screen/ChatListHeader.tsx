import type { ChatListTab } from '@/chat-list/chatListPreferences';
import { useTranslation } from '@/i18n/useTranslation';
import { goBackOr } from '@/state/goBackOr';
import { useTheme } from '@/theme/useAppTheme';
import { HeaderCircleButton } from '@/ui/buttons/HeaderCircleButton';
import { RefreshButton } from '@/ui/buttons/RefreshButton';
import { IconChevronLeft, IconFilter } from '@/ui/icons';
import { ScreenHeader } from '@/ui/layout/ScreenHeader';
import type { RefreshProps } from '@/ui/list/PullToRefresh';

type Props = RefreshProps & { activeTab: ChatListTab; onOpenFilter: () => void };

export function ChatListHeader({ activeTab, onOpenFilter, onRefresh }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const back = (
    <HeaderCircleButton repeats="back" accessibilityLabel={t('common.back')} onPress={() => goBackOr('/(tabs)/chat')}>
      <IconChevronLeft size={22} color={colors.text} />
    </HeaderCircleButton>
  );
  const actions = (
    <>
      <RefreshButton onRefresh={onRefresh} />
      <HeaderCircleButton accessibilityLabel={t('common.chatList.filter.sortBy')} onPress={onOpenFilter}>
        <IconFilter size={20} color={colors.text} />
      </HeaderCircleButton>
    </>
  );
  return <ScreenHeader title={t(`common.chatList.${activeTab}Title`)} leading={back} action={actions} />;
}
