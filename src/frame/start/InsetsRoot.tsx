import { useMemo, type ReactNode } from 'react';
import { SafeAreaInsetsContext, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';
import { isPad } from '@/platform/system/isPad';

/** An iPad draws a window's controls over its top left corner, where screens have their buttons, and tells no inset. */
function UnderWindowControls({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { top } = useSafeAreaInsets({ cornerAdaptation: 'vertical' });
  const insetsOfApp = useMemo(() => ({ ...insets, top }), [insets, top]);
  return <SafeAreaInsetsContext value={insetsOfApp}>{children}</SafeAreaInsetsContext>;
}

/** Tells the screens how much of the window's edges to keep clear of. */
export function InsetsRoot({ children }: { children: ReactNode }) {
  return (
    <SafeAreaProvider>{isPad ? <UnderWindowControls>{children}</UnderWindowControls> : children}</SafeAreaProvider>
  );
}
