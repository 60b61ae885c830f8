import { StyleSheet, useWindowDimensions } from 'react-native';
import { LegalLink } from '@/auth/screens/controls/authLinks';
import { CTA_SIDE_INSET } from '@/auth/screens/layout/authEntryLayout';
import { useTranslation } from '@/i18n/useTranslation';
import { legibleTextColors } from '@/theme/authEntryDetails';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconSquare, IconSquareCheckFilled } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { fontScaleToFit } from '@/ui/text/fontScale';
import { variantFontSize } from '@/ui/text/typography';

const SQUARE_SIZE = 24;
/** What the page's margins, the box's padding and the square take of the window's width. */
const BESIDE_SENTENCE = 2 * CTA_SIDE_INSET + 3 * spacing.md + SQUARE_SIZE;

type Props = { accepted: boolean; isMissing: boolean; onToggle: () => void };

/** The whole box takes a tap, but only the square is the checkbox: a screen reader can't reach links inside one. */
export function TermsBox({ accepted, isMissing, onToggle }: Props) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { colors } = theme;
  const intro = t('common.signup.registration.termsIntro');
  const beforePrivacy = t('common.signup.registration.termsBeforePrivacy');
  const sentence = `${intro} ${t('common.mobileAuth.loginPublic.termsOfUse')}${beforePrivacy} ${t('common.mobileAuth.loginPublic.privacyPolicy')}.`;
  const maxScale = fontScaleToFit(sentence, variantFontSize('caption'), useWindowDimensions().width - BESIDE_SENTENCE);

  const Icon = accepted ? IconSquareCheckFilled : IconSquare;
  const tone = accepted ? 'success' : isMissing ? 'error' : null;
  const frame = tone
    ? { borderColor: colors[tone], backgroundColor: colors[`${tone}Soft`] }
    : { borderColor: colors.borderStrong };
  const linkStyle = [styles.link, { color: legibleTextColors(theme).primary }];

  return (
    <Pressable repeats accessible={false} tabIndex={-1} onPress={onToggle} style={[styles.box, frame]}>
      <Pressable
        repeats
        role="checkbox"
        aria-checked={accepted}
        aria-label={sentence}
        onPress={onToggle}
        style={styles.square}
      >
        <Icon size={SQUARE_SIZE} color={colors[tone ?? 'iconMuted']} />
      </Pressable>
      <AppText variant="caption" maxFontSizeMultiplier={maxScale} style={styles.sentence}>
        {intro} <LegalLink page="termsOfUse" style={linkStyle} />
        {beforePrivacy} <LegalLink page="privacyPolicy" style={linkStyle} />.
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  square: { borderRadius: spacing.xs },
  sentence: { flex: 1 },
  link: { fontWeight: '700' },
});
