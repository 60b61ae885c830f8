import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconRefresh } from '@/ui/icons';
import { canPullToRefresh } from '@/ui/list/canPullToRefresh';
import type { RefreshProps } from '@/ui/list/PullToRefresh';
import { useRefreshByUser } from '@/ui/list/useRefreshByUser';
import { HeaderCircleButton } from './HeaderCircleButton';

/** Replaces `PullToRefresh` in a browser. A device has the gesture and shows no button. */
export function RefreshButton(props: RefreshProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { refreshing, onRefresh } = useRefreshByUser(props.onRefresh);
  if (canPullToRefresh) return null;
  return (
    <HeaderCircleButton accessibilityLabel={t('common.ui.refresh')} onPress={onRefresh}>
      {refreshing ? <Spinner /> : <IconRefresh size={20} color={colors.text} />}
    </HeaderCircleButton>
  );
}
