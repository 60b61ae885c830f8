import { useEffect, type ComponentProps } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { goBackOr } from '@/state/goBackOr';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { SETTINGS_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';

type Props = ComponentProps<typeof LeafScreen> & {
  /** Replaces the content: says why the account or the portal doesn't offer this screen. */
  unavailable?: string | false;
  /** A failed write. It stays at the bottom of the window, since a long screen's end is out of view. */
  error?: string | null;
};

const backToSettings = () => goBackOr('/(tabs)/settings');

/** The frame of every screen behind a settings row. Back leads to the settings tab, also after a reload. */
export function SettingsFrame({ unavailable, error, onBack = backToSettings, children, ...screen }: Props) {
  const { colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  // A phone's keyboard would cover the error.
  useEffect(() => {
    if (error) Keyboard.dismiss();
  }, [error]);

  return (
    <View style={[styles.fill, { backgroundColor: colors.backgroundAlt }]}>
      <LeafScreen onBack={onBack} {...screen}>
        {unavailable ? <SettingsFootnote>{unavailable}</SettingsFootnote> : children}
      </LeafScreen>
      {error ? (
        <View style={[styles.error, { marginBottom: bottom }]}>
          <InlineError message={error} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  error: { width: '100%', maxWidth: SETTINGS_CONTENT_MAX_WIDTH, alignSelf: 'center', padding: spacing.lg },
});
