import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { scaleWithText } from '@/ui/text/fontScale';

export function SettingsSectionHeader({ title }: { title: string }) {
  const { colors } = useTheme();
  const space = {
    paddingLeft: spacing.xs,
    paddingTop: scaleWithText(spacing.md),
    paddingBottom: scaleWithText(spacing.xs),
  };
  return (
    <AppText variant="caption" role="heading" aria-level={2} color={colors.textMuted} style={space}>
      {title}
    </AppText>
  );
}
