import { StyleSheet } from 'react-native';
import { authFontSizes, legibleTextColors } from '@/theme/authEntryDetails';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { AppText, type AppTextProps } from '@/ui/text/AppText';

// Each renders nothing without a text, and is announced when it appears.
type Props = Omit<AppTextProps, 'children'> & { children: string | null | undefined };

export function AuthNote({ children, style, ...rest }: Props) {
  const ae = useTheme().colors.authEntry;
  if (!children) return null;
  return (
    <AlertText role="status" color={ae.secondaryTextColor} style={[styles.note, style]} {...rest}>
      {children}
    </AlertText>
  );
}

type ErrorProps = Props & {
  /** Not announced, because another message of the same moment is. */
  silent?: boolean;
};

export function AuthErrorText({ silent, children, style, ...rest }: ErrorProps) {
  const color = legibleTextColors(useTheme()).error;
  if (!children) return null;
  const ErrorText = silent ? AppText : AlertText;
  return (
    <ErrorText color={color} style={[styles.error, style]} {...rest}>
      {children}
    </ErrorText>
  );
}

export function AuthErrorBanner({ style, ...rest }: Props) {
  const { colors } = useTheme();
  return <AuthErrorText style={[styles.banner, { backgroundColor: colors.errorSoft }, style]} {...rest} />;
}

const styles = StyleSheet.create({
  note: { fontSize: authFontSizes.note, lineHeight: 18, textAlign: 'center' },
  error: { fontSize: authFontSizes.fieldError, lineHeight: 16, fontWeight: '600', textAlign: 'center' },
  banner: {
    padding: spacing.md,
    borderRadius: radius.md,
    overflow: 'hidden',
    fontSize: authFontSizes.note,
    lineHeight: 18,
    fontWeight: '700',
  },
});
