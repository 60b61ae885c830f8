import { router } from 'expo-router';
import { memo, useCallback } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePublicConfig } from '@/api/sharedQueries';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { spacing } from '@/theme/scales';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { leaveDrawer, type DrawerNavigation } from './sidebar/leaveDrawer';
import { SidebarBrandHeader } from './sidebar/SidebarBrandHeader';
import { SidebarChatsSection } from './sidebar/SidebarChatsSection';
import { SidebarFooter } from './sidebar/SidebarFooter';
import { SidebarNavList } from './sidebar/SidebarNavList';
import { useNavSections } from './sidebar/useNavSections';

/** In a lower window the sections would leave the chats no room, so both scroll together. */
const MIN_HEIGHT_FOR_FIXED_SECTIONS = 640;

type Props = { navigation: DrawerNavigation; activeRoute: string };

/** A memo, since the drawer also renders when a screen opens or closes over it, which changes nothing here. */
export const MobileSidebar = memo(function MobileSidebar({ navigation, activeRoute }: Props) {
  const insets = useSafeAreaInsets();
  const sections = useNavSections();
  const setActiveSection = useAppStore((store) => store.setActiveSection);
  const { openConversation } = useConversationNavigation();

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

  const showAllChats = async () => {
    await leaveDrawer(navigation);
    router.navigate('/chats', { dangerouslySingular: true });
  };

  const areSectionsKnown = useShownTogether(true, !usePublicConfig().isLoading);
  const isLow = useWindowDimensions().height < MIN_HEIGHT_FOR_FIXED_SECTIONS;
  const sharesScroll = isLow && areSectionsKnown && activeRoute === 'chat';
  const navList = <SidebarNavList sections={sections} activeRoute={activeRoute} onNavigate={handleNavigate} />;

  return (
    <View
      testID="sidebar"
      style={[styles.sidebar, { marginTop: insets.top, marginBottom: insets.bottom, marginLeft: insets.left }]}
    >
      <SidebarBrandHeader />
      {!sharesScroll && navList}
      <View style={styles.middle}>
        {activeRoute === 'chat' && !areSectionsKnown && <Spinner fill />}
        {activeRoute === 'chat' && areSectionsKnown && (
          <SidebarChatsSection
            onSelectConversation={handleSelectConversation}
            onSeeMore={showAllChats}
            above={sharesScroll ? navList : undefined}
          />
        )}
      </View>
      <SidebarFooter navigation={navigation} />
    </View>
  );
});

const styles = StyleSheet.create({
  sidebar: { flex: 1, gap: spacing.sm, paddingVertical: spacing.md },
  middle: { flex: 1, minHeight: 0 },
});
