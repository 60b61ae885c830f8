import { useTheme } from '@/theme/useAppTheme';
import { AppText, type AppTextProps } from '@/ui/text/AppText';

/** The line under the brand, which is also the screen's heading. */
export function Tagline({ style, ...rest }: AppTextProps) {
  const ae = useTheme().colors.authEntry;
  return (
    <AppText
      role="heading"
      color={ae.taglineColor}
      style={[
        {
          fontSize: ae.taglineFontSize,
          fontWeight: ae.taglineFontWeight,
          lineHeight: ae.taglineLineHeight,
          marginTop: ae.taglineMarginTop,
          textAlign: 'center',
        },
        style,
      ]}
      {...rest}
    />
  );
}
