import { screen } from '@testing-library/react-native';
import { translate as t } from '@/i18n/translate';
import { DEMO } from '../../portal/seed/accounts.ts';
import { fill, find, settle, startApp, tap } from './phone';

export async function logIn(password: string = DEMO.password, email = DEMO.email): Promise<void> {
  await fill(t('common.signup.registration.placeholders.email'), email);
  await fill(t('common.signup.registration.placeholders.password'), password);
  await tap(t('common.mobileAuth.entry.login'));
}

export async function startSignedIn(): Promise<void> {
  await startApp();
  await tap(t('common.mobileAuth.entry.login'));
  await logIn();
  await find(t('common.chat.composer.openChatSettings'));
  await settle();
}

export async function send(text: string): Promise<void> {
  await fill(/Brimora/, text);
  await tap(t('common.chat.composer.send'));
}

/** A wide window always shows it. */
export async function openSidebar(): Promise<void> {
  const menu = t('common.frame.openNavigation');
  if (screen.queryByRole('button', { name: menu })) await tap(menu);
  await settle();
}

export async function openChat(title: string): Promise<void> {
  await openSidebar();
  await tap(new RegExp(title), { hidden: true });
  await settle();
}
