import { useTranslation } from '@/i18n/useTranslation';
import { IconRefresh } from '@/ui/icons';
import { canPullToRefresh } from '@/ui/list/canPullToRefresh';
import { IconButton } from './IconButton';

export type RefreshProps = { refreshing: boolean; onRefresh: () => void };

/** Replaces `PullToRefresh` in a browser. A device has the gesture and shows no button. */
export function RefreshButton({ refreshing, onRefresh }: RefreshProps) {
  const { t } = useTranslation();
  if (canPullToRefresh) return null;
  return (
    <IconButton
      icon={IconRefresh}
      accessibilityLabel={t('common.ui.refresh')}
      loading={refreshing}
      onPress={() => onRefresh()}
    />
  );
}
