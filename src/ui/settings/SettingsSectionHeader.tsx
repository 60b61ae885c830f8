import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { scaleSize, useFontScale } from '@/ui/text/fontScale';

export function SettingsSectionHeader({ title }: { title: string }) {
  const { colors } = useTheme();
  const fontScale = useFontScale();
  const space = {
    paddingLeft: spacing.xs,
    paddingTop: scaleSize(spacing.md, fontScale),
    paddingBottom: scaleSize(spacing.xs, fontScale),
  };
  return (
    <AppText variant="caption" role="heading" aria-level={2} color={colors.textMuted} style={space}>
      {title}
    </AppText>
  );
}
