import { NAV_SECTIONS } from '@/core/navigation/navSections';
import { SETTINGS_STACK_SCREENS } from './settingsStackScreens';
import { ROUTES_UNDER_STACK_HEADER } from './stackHeaderRoutes';

const KEY_BY_ROUTE = new Map<string, string>([
  ...NAV_SECTIONS.flatMap(({ nativeRoute, labelKey }) => (nativeRoute ? [[nativeRoute, labelKey] as const] : [])),
  ...SETTINGS_STACK_SCREENS.map(({ name, stackKey }) => [name, `common.mobileSettings.stack.${stackKey}`] as const),
  ...ROUTES_UNDER_STACK_HEADER.map(({ name, titleKey }) => [name, titleKey] as const),
  ['settings', 'common.mobileSettings.title'],
  ['chats', 'common.mobileNav.chats'],
  ['media', 'common.mobileAuth.stack.media'],
  ['login-public', 'common.signin.subtitle'],
  ['login-enterprise', 'common.mobileAuth.loginEnterprise.title'],
  ['signup-entry', 'common.signup.instant.title'],
  ['signup', 'common.signup.instant.title'],
]);

/** The text that names the kind of screen, never its content: a browser keeps page titles in its history. */
export function screenTitleKey(segments: readonly string[]): string | undefined {
  const names = segments.filter((segment) => !segment.startsWith('('));
  return KEY_BY_ROUTE.get(names.join('/')) ?? KEY_BY_ROUTE.get(names[0] ?? '');
}
