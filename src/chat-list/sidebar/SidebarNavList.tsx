import { ScrollView, StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ListRow } from '@/ui/list/ListRow';
import type { SidebarNavSection } from './useNavSections';

type ListProps = { sections: SidebarNavSection[]; activeRoute: string; onNavigate: (route: string) => void };

/** Scrolls only where the window is too low for all sections, as on a phone held sideways. */
export function SidebarNavList({ sections, activeRoute, onNavigate }: ListProps) {
  return (
    <ScrollView
      role="navigation"
      alwaysBounceVertical={false}
      scrollsToTop={false}
      style={styles.list}
      contentContainerStyle={styles.rows}
    >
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
  return (
    <ListRow
      leading={<Icon size={18} color={isActive ? colors.primary : colors.icon} />}
      title={label}
      titleLines={1}
      selected={isActive}
      aria-current={isActive ? 'page' : undefined}
      onPress={() => onNavigate(route)}
    />
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0 },
  rows: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
});
