import { DarkTheme, DefaultTheme, Stack, ThemeProvider, type Theme } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useMemo, type ReactElement } from 'react';
import { OfflineBanner } from '@/frame/offline/OfflineBanner';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppTheme } from '@/theme/appTheme';
import { fontSizes, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PushedScreenGate } from './PushedScreenGate';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { SETTINGS_STACK_SCREENS } from './settingsStackScreens';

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
  { name: 'agents/[id]', titleKey: 'common.mobileAuth.stack.agent' },
  { name: 'conversations/[id]', titleKey: 'common.mobileAuth.stack.conversation' },
  { name: 'knowledgebase/[id]', titleKey: 'common.mobileAuth.stack.knowledgebase' },
  { name: 'settings/support', titleKey: 'common.mobileAuth.stack.support' },
  { name: 'settings/mcp-servers', titleKey: 'common.mobileSettings.rows.mcpServers' },
  { name: 'solutions/[id]', titleKey: 'common.mobileAuth.stack.solution' },
  { name: 'team/[id]', titleKey: 'common.mobileAuth.stack.teamMember' },
] as const;

/** As close to the screens' own header as the stack's gets. */
const HEADER_LOOK = {
  headerBackButtonDisplayMode: 'minimal',
  headerShadowVisible: false,
  headerTitleAlign: 'center',
  headerTitleStyle: { fontFamily: typography.fontFamily, fontSize: fontSizes.screenTitle, fontWeight: '700' },
} as const;

/** The navigators paint headers and the ground under every screen from a theme of their own. */
function navigatorTheme({ isDark, colors }: AppTheme): Theme {
  const base = isDark ? DarkTheme : DefaultTheme;
  const { backgroundAlt, text, border, primary } = colors;
  return { ...base, colors: { ...base.colors, background: backgroundAlt, card: backgroundAlt, text, border, primary } };
}

function gateScreen({ route, children }: { route: { name: string }; children: ReactElement }) {
  const screen = <ScreenErrorBoundary>{children}</ScreenErrorBoundary>;
  return ROUTES_WITH_OWN_GATE.includes(route.name) ? screen : <PushedScreenGate>{screen}</PushedScreenGate>;
}

export function RootStack() {
  const { t } = useTranslation();
  const theme = useTheme();
  const navigatorColors = useMemo(() => navigatorTheme(theme), [theme]);

  return (
    <ThemeProvider value={navigatorColors}>
      <StatusBar style={theme.isDark ? 'light' : 'dark'} />
      <Stack screenLayout={gateScreen} screenOptions={{ headerTintColor: theme.colors.text, ...HEADER_LOOK }}>
        {ROUTES_WITH_OWN_HEADER.map((name) => (
          <Stack.Screen key={name} name={name} options={{ headerShown: false }} />
        ))}
        {ROUTES_UNDER_STACK_HEADER.map(({ name, titleKey }) => (
          <Stack.Screen key={name} name={name} options={{ title: t(titleKey) }} />
        ))}
      </Stack>
      <OfflineBanner />
    </ThemeProvider>
  );
}
