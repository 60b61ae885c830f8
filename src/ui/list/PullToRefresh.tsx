import { RefreshControl, type RefreshControlProps } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';

/** For a scroll view's `refreshControl`. It does nothing in a browser: put a `RefreshButton` into the header too. */
export function PullToRefresh(props: RefreshControlProps) {
  const { colors } = useTheme();
  return (
    <RefreshControl
      tintColor={colors.primary}
      colors={[colors.primary]}
      progressBackgroundColor={colors.card}
      {...props}
    />
  );
}
