import type { ComponentProps } from 'react';
import { goBackOr } from '@/state/goBackOr';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';

type Props = ComponentProps<typeof LeafScreen> & {
  /** Replaces the content: says why the account or the portal doesn't offer this screen. */
  unavailable?: string | false;
  /** A failed write, shown below the content. */
  error?: string | null;
};

const backToSettings = () => goBackOr('/(tabs)/settings');

/** The frame of every screen behind a settings row. Back leads to the settings tab, also after a reload. */
export function SettingsFrame({ unavailable, error, onBack = backToSettings, children, ...screen }: Props) {
  return (
    <LeafScreen onBack={onBack} {...screen}>
      {unavailable ? <SettingsFootnote>{unavailable}</SettingsFootnote> : children}
      {error ? <SettingsFootnote tone="error">{error}</SettingsFootnote> : null}
    </LeafScreen>
  );
}
