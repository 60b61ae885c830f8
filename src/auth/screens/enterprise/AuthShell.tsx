import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes } from '@/theme/authEntryDetails';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconArrowLeft, IconShieldCheckFilled } from '@/ui/icons';
import { Screen } from '@/ui/layout/Screen';
import { AppText } from '@/ui/text/AppText';
import { fontScaleToFit } from '@/ui/text/fontScale';

type Props = { title: string; subtitle?: string; onBack?: () => void; action?: ReactNode; children: ReactNode };

const ROOMY_WINDOW_WIDTH = 600;
/** Below this width, the one-word German title would break in the middle. */
const NARROW_WINDOW_WIDTH = 430;
const BACK_BUTTON_SIZE = 44;

/** A centred column under a shield emblem, a title and a subtitle. */
export function AuthShell({ title, subtitle, onBack, action, children }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { width } = useWindowDimensions();
  const fontSize = width < NARROW_WINDOW_WIDTH ? authFontSizes.narrowShellTitle : authFontSizes.shellTitle;

  return (
    <Screen>
      <View role="main" style={[styles.column, width >= ROOMY_WINDOW_WIDTH && styles.roomyColumn]}>
        <View style={styles.hero}>
          {/* Laid over the corner: a long German title needs the whole width. */}
          {onBack && (
            <IconButton
              repeats="back"
              icon={IconArrowLeft}
              accessibilityLabel={t('common.mobileAuth.goBack')}
              size={BACK_BUTTON_SIZE}
              iconSize={22}
              color={colors.textMuted}
              onPress={onBack}
              style={styles.back}
            />
          )}
          <View style={[styles.emblem, { backgroundColor: colors.primarySoft }]}>
            <IconShieldCheckFilled size={42} color={colors.primary} />
          </View>
          <AppText
            role="heading"
            maxFontSizeMultiplier={fontScaleToFit(title, fontSize, width - 2 * spacing.lg)}
            style={[styles.title, { fontSize }]}
          >
            {title}
          </AppText>
          {subtitle ? (
            <AppText color={colors.textMuted} style={styles.subtitle}>
              {subtitle}
            </AppText>
          ) : null}
        </View>
        {children}
        {action}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: 500, alignSelf: 'center', gap: 20 },
  roomyColumn: { marginTop: 20 },
  hero: { alignItems: 'center', gap: 10 },
  back: { position: 'absolute', top: 0, left: 0 },
  emblem: { width: 72, height: 72, alignItems: 'center', justifyContent: 'center', borderRadius: 28 },
  title: {
    maxWidth: '100%',
    fontWeight: '900',
    letterSpacing: -0.8,
    textAlign: 'center',
  },
  subtitle: {
    paddingHorizontal: BACK_BUTTON_SIZE,
    fontSize: authFontSizes.subtitle,
    lineHeight: 22,
    textAlign: 'center',
  },
});
