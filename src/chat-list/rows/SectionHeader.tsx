import { StyleSheet, View } from 'react-native';
import { DropTargetView } from '@/chat-list/drag/DropTargetView';
import { UNFOLDERED_TARGET_ID } from '@/core/conversations/list/dropTargets';
import { fontSizes } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { ROW_ICON_SIZE, rowStyles } from './rowStyles';
import { TurningChevron } from './TurningChevron';

type Props = {
  label: string;
  expanded?: boolean;
  collapsible?: boolean;
  dropTargetId?: string;
  highlighted?: boolean;
  onToggle?: () => void;
};

export function SectionHeader({
  label,
  expanded = true,
  collapsible = true,
  dropTargetId,
  highlighted = false,
  onToggle,
}: Props) {
  const { colors } = useTheme();
  const text = (
    <AppText numberOfLines={1} color={colors.textMuted} style={styles.label}>
      {label}
    </AppText>
  );
  return (
    <DropTargetView
      id={dropTargetId}
      type={dropTargetId === UNFOLDERED_TARGET_ID ? 'unfoldered' : 'section'}
      highlighted={highlighted}
    >
      {collapsible ? (
        <Pressable role="button" aria-expanded={expanded} onPress={onToggle} style={[rowStyles.row, styles.header]}>
          <TurningChevron expanded={expanded} />
          {text}
        </Pressable>
      ) : (
        <View accessible role="heading" aria-level={2} style={[rowStyles.row, styles.header]}>
          <View style={styles.gap} />
          {text}
        </View>
      )}
    </DropTargetView>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 40 },
  gap: { width: ROW_ICON_SIZE },
  label: { flex: 1, fontSize: fontSizes.chip, fontWeight: '700', letterSpacing: 0.6, textTransform: 'uppercase' },
});
