import { DarkTheme, DefaultTheme, Stack, ThemeProvider, type Href, type Theme } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useMemo, type ReactElement } from 'react';
import { OfflineBanner } from '@/frame/offline/OfflineBanner';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppTheme } from '@/theme/appTheme';
import { useTheme } from '@/theme/useAppTheme';
import { keepFocusOnPage } from './keepFocusOnPage';
import { PushedScreenGate } from './PushedScreenGate';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { SETTINGS_STACK_SCREENS } from './settingsStackScreens';
import { StackHeader } from './StackHeader';

const ROUTES_WITH_OWN_GATE = ['index', '+not-found', '(auth)', '(tabs)'];

const ROUTES_WITH_OWN_HEADER = [
  ...ROUTES_WITH_OWN_GATE,
  'chats',
  'media/[id]',
  'media/library',
  'media/collections',
  'media/collection/[id]',
  ...SETTINGS_STACK_SCREENS.map(({ name }) => name),
];

const ROUTES_UNDER_STACK_HEADER = [
  { name: 'agents/[id]', section: '/agents', titleKey: 'common.mobileAuth.stack.agent' },
  { name: 'conversations/[id]', section: '/chat', titleKey: 'common.mobileAuth.stack.conversation' },
  { name: 'knowledgebase/[id]', section: '/knowledgebase', titleKey: 'common.mobileAuth.stack.knowledgebase' },
  { name: 'settings/support', section: '/settings', titleKey: 'common.mobileAuth.stack.support' },
  { name: 'settings/mcp-servers', section: '/settings', titleKey: 'common.mobileSettings.rows.mcpServers' },
  { name: 'solutions/[id]', section: '/solutions', titleKey: 'common.mobileAuth.stack.solution' },
  { name: 'team/[id]', section: '/team', titleKey: 'common.mobileAuth.stack.teamMember' },
] as const;

/** The navigators take the header and background colours from a theme of their own. */
function navigatorTheme({ isDark, colors }: AppTheme): Theme {
  const base = isDark ? DarkTheme : DefaultTheme;
  const { backgroundAlt, text, border, primary } = colors;
  return { ...base, colors: { ...base.colors, background: backgroundAlt, card: backgroundAlt, text, border, primary } };
}

function gateScreen({ route, children }: { route: { name: string; params?: object }; children: ReactElement }) {
  const screen = <ScreenErrorBoundary shows={route.params}>{children}</ScreenErrorBoundary>;
  return ROUTES_WITH_OWN_GATE.includes(route.name) ? screen : <PushedScreenGate>{screen}</PushedScreenGate>;
}

function stackHeader(title: string, section: Href) {
  return () => <StackHeader title={title} section={section} />;
}

export function RootStack() {
  const { t } = useTranslation();
  const theme = useTheme();
  const navigatorColors = useMemo(() => navigatorTheme(theme), [theme]);
  useEffect(keepFocusOnPage, []);

  return (
    <ThemeProvider value={navigatorColors}>
      <StatusBar style={theme.isDark ? 'light' : 'dark'} />
      <Stack screenLayout={gateScreen}>
        {ROUTES_WITH_OWN_HEADER.map((name) => (
          <Stack.Screen key={name} name={name} options={{ headerShown: false }} />
        ))}
        {ROUTES_UNDER_STACK_HEADER.map(({ name, section, titleKey }) => (
          <Stack.Screen
            key={name}
            name={name}
            options={{ title: t(titleKey), header: stackHeader(t(titleKey), section) }}
          />
        ))}
      </Stack>
      <OfflineBanner />
    </ThemeProvider>
  );
}
