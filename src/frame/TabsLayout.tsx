import { Drawer, type DrawerNavigationOptions } from 'expo-router/drawer';
import { Platform, StyleSheet, useWindowDimensions } from 'react-native';
import { useAuth } from '@/auth/useAuth';
import { MobileSidebar } from '@/chat-list/MobileSidebar';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppTheme } from '@/theme/appTheme';
import { fixedColors } from '@/theme/fixedColors';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { SIDEBAR_WIDTH } from '@/ui/layout/layoutRules';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import { ChatErrorBoundary } from './navigation/ChatErrorBoundary';
import { DrawerPanel, DrawerScene, useDrawerType } from './navigation/drawerFocus';
import { LeaveForSignIn } from './navigation/LeaveForSignIn';
import { ScreenErrorBoundary } from './navigation/ScreenErrorBoundary';
import { ScreenVisibility, SidebarVisibility } from './navigation/visibility';

/** All of them exist whatever the portal enables; the sidebar decides which it lists. */
const SECTION_ROUTES = ['chat', 'studio', 'agents', 'knowledgebase', 'team', 'solutions', 'settings'];

const SLIDING_SIDEBAR_SHARE = 0.85;

/**
 * By default, a browser's drawer is placed left of the window and moved into it. WebKit adds that move to the widths
 * that it tells VoiceOver and voice control, which then press beside the controls. With this style, the moves of the
 * open drawer cancel each other out.
 */
const SLIDING_SIDEBAR_PLACE = globalThis.CSS?.supports('translate', '0') ? { left: 0, translate: '-100%' } : {};

function permanentSidebar({ colors }: AppTheme): DrawerNavigationOptions {
  return {
    drawerType: 'permanent',
    overlayColor: 'transparent',
    drawerStyle: {
      width: SIDEBAR_WIDTH,
      backgroundColor: colors.background,
      borderRightWidth: StyleSheet.hairlineWidth,
      borderRightColor: colors.border,
    },
  };
}

function slidingSidebar(
  { colors }: AppTheme,
  windowWidth: number,
  drawerType: 'front' | 'slide',
): DrawerNavigationOptions {
  return {
    drawerType,
    overlayColor: fixedColors.drawerBackdrop,
    // Half a point would leave a line of the backdrop at the window's edge.
    drawerStyle: {
      ...SLIDING_SIDEBAR_PLACE,
      width: Math.round(windowWidth * SLIDING_SIDEBAR_SHARE),
      backgroundColor: colors.background,
    },
  };
}

export function TabsLayout() {
  const { isLoading, isAuthenticated } = useAuth();
  const { t } = useTranslation();
  const theme = useTheme();
  const isWide = useIsWideLayout();
  const { width } = useWindowDimensions();
  const drawerType = useDrawerType();

  if (isLoading) return <Spinner fill size="large" />;
  if (!isAuthenticated) return <LeaveForSignIn />;

  return (
    <Drawer
      // A phone's Back leads from each section to the chat, a browser's to where one came from.
      backBehavior={Platform.OS === 'web' ? 'fullHistory' : 'firstRoute'}
      drawerContent={({ navigation, state }) => (
        <DrawerPanel onSwipeShut={() => navigation.closeDrawer()}>
          <SidebarVisibility>
            <MobileSidebar navigation={navigation} activeRoute={state.routes[state.index]?.name ?? 'chat'} />
          </SidebarVisibility>
        </DrawerPanel>
      )}
      screenLayout={({ route, children }) => (
        <DrawerScene>
          <ScreenVisibility>
            {route.name === 'chat' ? (
              <ChatErrorBoundary>{children}</ChatErrorBoundary>
            ) : (
              <ScreenErrorBoundary shows={route.params}>{children}</ScreenErrorBoundary>
            )}
          </ScreenVisibility>
        </DrawerScene>
      )}
      screenOptions={{
        ...(isWide ? permanentSidebar(theme) : slidingSidebar(theme, width, drawerType)),
        headerShown: false,
        drawerItemStyle: { display: 'none' },
        overlayAccessibilityLabel: t('common.frame.closeNavigation'),
      }}
    >
      {SECTION_ROUTES.map((name) => (
        <Drawer.Screen key={name} name={name} />
      ))}
    </Drawer>
  );
}
