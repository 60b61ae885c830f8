import { StyleSheet, Text, type StyleProp, type TextStyle } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { logWarning } from '@/platform/log';
import { systemBrowser } from '@/platform/systemBrowser/systemBrowser';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { takesPress } from '@/ui/press/doubleTapGuard';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type LinkProps = { children: string; onPress: () => void };

/** A link inside a sentence, whose size it keeps. */
export function InlineLink({ children, onPress, style }: LinkProps & { style?: StyleProp<TextStyle> }) {
  const color = useTheme().colors.authEntry.legalLinkColor;
  return (
    <Text
      role="link"
      onPress={(event) => {
        if (takesPress(event)) onPress();
      }}
      style={[styles.inline, { color }, style]}
    >
      {children}
    </Text>
  );
}

export function LegalLink({ page, style }: { page: 'termsOfUse' | 'privacyPolicy'; style?: StyleProp<TextStyle> }) {
  const { t } = useTranslation();
  const open = () =>
    systemBrowser
      .open(mobileConfig[`${page}Url`])
      .catch((error: unknown) => logWarning('LegalLink', 'The page could not be opened', error));
  return (
    <InlineLink onPress={() => void open()} style={style}>
      {t(`common.mobileAuth.loginPublic.${page}`)}
    </InlineLink>
  );
}

/** A quiet action on a line of its own. */
export function LinkButton({ children, onPress, disabled = false }: LinkProps & { disabled?: boolean }) {
  const color = useTheme().colors.authEntry.legalLinkColor;
  return (
    <Pressable
      role="button"
      disabled={disabled}
      hitSlop={spacing.sm}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.button, (pressed || disabled) && styles.dimmed]}
    >
      <AppText color={color} style={styles.buttonLabel}>
        {children}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  inline: { fontWeight: '600', textDecorationLine: 'underline' },
  // The button's touch area reaches over the text that follows, and must lie above it.
  button: {
    zIndex: 1,
    alignSelf: 'center',
    paddingHorizontal: spacing.sm,
    paddingVertical: 5,
    borderRadius: radius.sm,
  },
  buttonLabel: { fontWeight: '600', textAlign: 'center' },
  dimmed: { opacity: 0.6 },
});
