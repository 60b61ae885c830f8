import type { ComponentProps } from 'react';
import { goBackOr } from '@/state/goBackOr';
import { LeafScreen } from '@/ui/layout/LeafScreen';

const backToSettings = () => goBackOr('/(tabs)/settings');

/** The frame of every screen behind a settings row. Back leads to the settings tab, also after a reload. */
export function SettingsFrame(props: ComponentProps<typeof LeafScreen>) {
  return <LeafScreen onBack={backToSettings} {...props} />;
}
