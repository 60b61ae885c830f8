import type { Href } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { goBackOr } from '@/state/goBackOr';
import { LeafScreenHeader } from '@/ui/layout/LeafScreenHeader';

/** Replaces the navigator's own header, which has no back button after a reload. Back then leads to `section`. */
export function StackHeader({ title, section }: { title: string; section: Href }) {
  const { left, right } = useSafeAreaInsets();
  return (
    <View role="banner" style={{ paddingLeft: left, paddingRight: right }}>
      <LeafScreenHeader title={title} onBack={() => goBackOr(section)} />
    </View>
  );
}
