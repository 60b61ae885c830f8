import type { ChatListTab } from '@/chat-list/chatListPreferences';
import { useTranslation } from '@/i18n/useTranslation';
import { goBackOr } from '@/state/goBackOr';
import { useTheme } from '@/theme/useAppTheme';
import { HeaderCircleButton } from '@/ui/buttons/HeaderCircleButton';
import { RefreshButton, type RefreshProps } from '@/ui/buttons/RefreshButton';
import { IconChevronLeft, IconFilter } from '@/ui/icons';
import { ScreenHeader } from '@/ui/layout/ScreenHeader';

type Props = RefreshProps & { activeTab: ChatListTab; onOpenFilter: () => void };

export function ChatListHeader({ activeTab, onOpenFilter, ...refresh }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const back = (
    <HeaderCircleButton accessibilityLabel={t('common.back')} onPress={() => goBackOr('/(tabs)/chat')}>
      <IconChevronLeft size={22} color={colors.text} />
    </HeaderCircleButton>
  );
  const actions = (
    <>
      <RefreshButton {...refresh} />
      <HeaderCircleButton accessibilityLabel={t('common.chatList.filter.sortBy')} onPress={onOpenFilter}>
        <IconFilter size={20} color={colors.text} />
      </HeaderCircleButton>
    </>
  );
  return <ScreenHeader title={t(`common.chatList.${activeTab}Title`)} leading={back} action={actions} />;
}
