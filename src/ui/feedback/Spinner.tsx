import { ActivityIndicator, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';

type Props = {
  /** Names what is being waited for. The default is "Loading…". */
  accessibilityLabel?: string;
  size?: 'small' | 'large';
  color?: string;
  /** Fills the free space and centres the spinner, in place of content that is still loading. */
  fill?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function Spinner({ accessibilityLabel, size = 'small', color, fill = false, style }: Props) {
  const { t } = useTranslation('common');
  const { colors } = useTheme();
  return (
    <ActivityIndicator
      aria-label={accessibilityLabel ?? t('common.mobileSettings.loading')}
      size={size}
      color={color ?? colors.primary}
      style={[fill && styles.fill, style]}
    />
  );
}

const styles = StyleSheet.create({ fill: { flexGrow: 1, padding: spacing.xl } });
