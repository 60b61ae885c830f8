import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { tabStopsIn } from '@/ui/overlay/overlayStack.web';
import { AppText } from '@/ui/text/AppText';

export const SKIP_LINK_ID = 'skip-link';

/** The composer where the shown section has one, else its first control. */
export function focusContent(options?: FocusOptions): void {
  const scenes = [...document.querySelectorAll('main')].filter((scene) => !scene.closest('[aria-hidden="true"]'));
  const stops = scenes.flatMap(tabStopsIn);
  (stops.find((stop) => stop instanceof HTMLTextAreaElement) ?? stops[0])?.focus(options);
}

/**
 * The first tab stop of a permanent sidebar, which leads past all the others. It shows only while it has the focus, so
 * it needs `onFocus`, which the kit's `Pressable` lacks.
 */
export function SkipLink() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [isFocused, setFocused] = useState(false);
  return (
    <Pressable
      id={SKIP_LINK_ID}
      role="button"
      onPress={() => focusContent()}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      style={[styles.link, { backgroundColor: colors.card }, !isFocused && styles.hidden]}
    >
      <AppText color={colors.link}>{t('common.frame.skipToContent')}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: {
    position: 'absolute',
    top: spacing.md,
    left: spacing.md,
    zIndex: 1,
    padding: spacing.md,
    borderRadius: radius.md,
    boxShadow: shadows.floating,
  },
  hidden: { opacity: 0, pointerEvents: 'none' },
});
