import type { DrawerContentComponentProps } from 'expo-router/drawer';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { spacing } from '@/theme/scales';
import { SidebarBrandHeader } from './sidebar/SidebarBrandHeader';
import { SidebarChatsSection } from './sidebar/SidebarChatsSection';
import { SidebarFooter } from './sidebar/SidebarFooter';
import { SidebarNavList } from './sidebar/SidebarNavList';
import { useNavSections } from './sidebar/useNavSections';

type Props = Pick<DrawerContentComponentProps, 'navigation' | 'state'>;

export function MobileSidebar({ navigation, state }: Props) {
  const insets = useSafeAreaInsets();
  const sections = useNavSections();
  const setActiveSection = useAppStore((store) => store.setActiveSection);
  const { openConversation } = useConversationNavigation();
  const activeRoute = state.routes[state.index]?.name ?? 'chat';

  const handleNavigate = (route: string) => {
    setActiveSection(route);
    navigation.navigate(route);
    navigation.closeDrawer();
  };

  const handleSelectConversation = useCallback(
    async (id: string) => {
      await openConversation(id);
      navigation.closeDrawer();
    },
    [openConversation, navigation],
  );

  return (
    <View
      testID="sidebar"
      style={[styles.sidebar, { marginTop: insets.top, marginBottom: insets.bottom, marginLeft: insets.left }]}
    >
      <SidebarBrandHeader />
      <SidebarNavList sections={sections} activeRoute={activeRoute} onNavigate={handleNavigate} />
      <View style={styles.middle}>
        {activeRoute === 'chat' && <SidebarChatsSection onSelectConversation={handleSelectConversation} />}
      </View>
      <SidebarFooter navigation={navigation} />
    </View>
  );
}

const styles = StyleSheet.create({
  sidebar: { flex: 1, gap: spacing.sm, paddingVertical: spacing.md },
  middle: { flex: 1, minHeight: 0, overflow: 'hidden' },
});
