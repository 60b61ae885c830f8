import { StyleSheet } from 'react-native';
import { isOpenableLink } from '@/core/markdown/inlineNodes';
import { opacity, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconExternalLink } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { linkProps } from '@/ui/text/linkProps';

/** The address comes from a page that the model read, so only harmless schemes become a link. */
export function AddressLine({ url }: { url: string }) {
  const { colors } = useTheme();
  if (!url) return null;
  if (!isOpenableLink(url)) {
    return (
      <AppText selectable numberOfLines={1} color={colors.textMuted}>
        {url}
      </AppText>
    );
  }
  return (
    <Pressable
      {...linkProps(url)}
      hitSlop={spacing.sm}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <AppText numberOfLines={1} color={colors.link} style={styles.address}>
        {url}
      </AppText>
      <IconExternalLink size={16} color={colors.link} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  address: { flexShrink: 1 },
  pressed: { opacity: opacity.pressed },
});
