import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { useHoverable } from '@/ui/layout/useHoverable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';
import type { SidebarNavSection } from './useNavSections';

const ACTIVE_ALPHA = '1F';
const HOVER_ALPHA = '0D';

type ListProps = { sections: SidebarNavSection[]; activeRoute: string; onNavigate: (route: string) => void };

/** Scrolls only where the window is too low for all sections, as on a phone held sideways. */
export function SidebarNavList({ sections, activeRoute, onNavigate }: ListProps) {
  return (
    <ScrollView role="navigation" alwaysBounceVertical={false} style={styles.list} contentContainerStyle={styles.rows}>
      {sections.map((section) => (
        <SidebarNavRow
          key={section.id}
          section={section}
          isActive={section.route === activeRoute}
          onNavigate={onNavigate}
        />
      ))}
    </ScrollView>
  );
}

type RowProps = { section: SidebarNavSection; isActive: boolean; onNavigate: (route: string) => void };

function SidebarNavRow({ section: { route, icon: Icon, label }, isActive, onNavigate }: RowProps) {
  const { colors } = useTheme();
  const { hovered, onHoverIn, onHoverOut } = useHoverable();
  return (
    <Pressable
      role="button"
      // Phones read the first, browsers the second.
      accessibilityState={{ selected: isActive }}
      aria-current={isActive ? 'page' : undefined}
      onHoverIn={onHoverIn}
      onHoverOut={onHoverOut}
      onPress={() => onNavigate(route)}
      style={({ pressed }) => [
        styles.row,
        (hovered || pressed) && { backgroundColor: colors.primary + HOVER_ALPHA },
        isActive && { backgroundColor: colors.primary + ACTIVE_ALPHA },
      ]}
    >
      <Icon size={18} color={isActive ? colors.primary : colors.icon} />
      {/* On the tinted row the plain primary colour is too faint for text. */}
      <AppText numberOfLines={1} color={isActive ? colors.primaryHover : colors.text} style={styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0 },
  rows: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
  },
  label: { flex: 1 },
});
