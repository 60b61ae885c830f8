import { useMemo, type ReactNode } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';

/** The fixed sidebar keeps clear of a notch on its side, so the screens beside it need no margin for that. */
export function InsetsBesideSidebar({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const isWide = useIsWideLayout();
  const insetsOfScreen = useMemo(() => (isWide ? { ...insets, left: 0 } : insets), [insets, isWide]);
  return <SafeAreaInsetsContext value={insetsOfScreen}>{children}</SafeAreaInsetsContext>;
}
