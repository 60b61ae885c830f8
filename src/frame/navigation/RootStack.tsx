import { DarkTheme, DefaultTheme, Stack, ThemeProvider, type Href, type Theme } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useMemo, type ReactElement } from 'react';
import { Platform } from 'react-native';
import { Notices } from '@/frame/notices/Notices';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppTheme } from '@/theme/appTheme';
import { useTheme } from '@/theme/useAppTheme';
import { keepFocusOnPage } from './keepFocusOnPage';
import { keepScreensInPlace } from './keepScreensInPlace';
import { MainLandmark } from './landmarks';
import { PushedScreenGate } from './PushedScreenGate';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { StackHeader } from './StackHeader';
import { ROUTES_UNDER_STACK_HEADER } from './stackHeaderRoutes';
import { usePageTitleAndFocus } from './usePageTitleAndFocus';
import { ScreenVisibility } from './visibility';

const ROUTES_WITH_OWN_GATE = ['index', '+not-found', '(auth)', '(tabs)'];

/** The navigators take the header and background colours from a theme of their own. */
function navigatorTheme({ isDark, colors }: AppTheme): Theme {
  const base = isDark ? DarkTheme : DefaultTheme;
  const { backgroundAlt, text, border, primary } = colors;
  return { ...base, colors: { ...base.colors, background: backgroundAlt, card: backgroundAlt, text, border, primary } };
}

function gateScreen({ route, children }: { route: { name: string; params?: object }; children: ReactElement }) {
  const screen = (
    <ScreenVisibility>
      <ScreenErrorBoundary shows={route.params}>{children}</ScreenErrorBoundary>
    </ScreenVisibility>
  );
  if (ROUTES_WITH_OWN_GATE.includes(route.name)) return screen;
  return (
    <PushedScreenGate>
      <MainLandmark>{screen}</MainLandmark>
    </PushedScreenGate>
  );
}

function stackHeader(title: string, section: Href) {
  return () => <StackHeader title={title} section={section} />;
}

export function RootStack() {
  const { t } = useTranslation();
  const theme = useTheme();
  const navigatorColors = useMemo(() => navigatorTheme(theme), [theme]);
  const statusBarStyle = theme.isDark ? 'light' : 'dark';
  useEffect(keepFocusOnPage, []);
  usePageTitleAndFocus();

  return (
    <ThemeProvider value={navigatorColors}>
      {/* iOS would put a wide iPhone's status bar beside the content, and leave the headers no inset from the top edge. */}
      <StatusBar style={statusBarStyle} verticalBarBehaviorIOS="disabled" />
      <Stack
        layout={Platform.OS === 'web' ? keepScreensInPlace : undefined}
        screenLayout={gateScreen}
        // An iPhone asks the screens, not `StatusBar`. By default, these go by the phone's appearance.
        screenOptions={{ headerShown: false, statusBarStyle: Platform.OS === 'ios' ? statusBarStyle : undefined }}
      >
        {/* From iOS 26 on, a swipe goes back from anywhere on a screen, and would do so from a track's seek bar. */}
        <Stack.Screen name="media/[id]" options={{ fullScreenGestureEnabled: false }} />
        {ROUTES_UNDER_STACK_HEADER.map(({ name, section, titleKey }) => (
          <Stack.Screen
            key={name}
            name={name}
            options={{ title: t(titleKey), headerShown: true, header: stackHeader(t(titleKey), section) }}
          />
        ))}
      </Stack>
      <Notices />
    </ThemeProvider>
  );
}
