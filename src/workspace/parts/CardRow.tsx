import { StyleSheet } from 'react-native';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight } from '@/ui/icons';
import { ListRow, type ListRowProps } from '@/ui/list/ListRow';

type Props = Pick<ListRowProps, 'title' | 'detail' | 'onPress'>;

/** A row of a workspace list, framed as a card. With `onPress` it leads to a detail screen. */
export function CardRow(props: Props) {
  const { colors } = useTheme();
  return (
    <ListRow
      {...props}
      titleStyle={styles.title}
      trailing={props.onPress && <IconChevronRight size={18} color={colors.iconMuted} />}
      style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}
    />
  );
}

const styles = StyleSheet.create({
  card: {
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.lg,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
  title: { fontWeight: '700' },
});
