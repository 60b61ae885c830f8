import { RefreshControl, type RefreshControlProps } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { useRefreshByUser } from './useRefreshByUser';

export type RefreshProps = {
  /** Ends when everything has been read. */
  onRefresh: () => Promise<unknown>;
};

/** For a scroll view's `refreshControl`. It does nothing in a browser: put a `RefreshButton` into the header too. */
export function PullToRefresh({
  onRefresh,
  ...props
}: RefreshProps & Omit<RefreshControlProps, 'refreshing' | 'onRefresh'>) {
  const { colors } = useTheme();
  return (
    <RefreshControl
      tintColor={colors.primary}
      colors={[colors.primary]}
      progressBackgroundColor={colors.card}
      {...props}
      {...useRefreshByUser(onRefresh)}
    />
  );
}
