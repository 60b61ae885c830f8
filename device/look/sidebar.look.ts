import { test } from '@jest/globals';
import { act, userEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { translate as t } from '@/i18n/translate';
import { openSidebar, startSignedIn } from '../support/flows';
import { focus, hideKeyboard } from '../support/keyboard';
import { closeLayers, find, findField, settle, tap } from '../support/phone';
import { picture, useAccountInThisLanguage } from './picture';

async function choose(label: string): Promise<void> {
  await openSidebar();
  await userEvent.longPress(await find(/Trip to Lisbon/, { hidden: true }));
  await tap(label, { role: 'menuitem', hidden: true });
  await settle();
}

test('the sidebar and the chat list', async () => {
  useAccountInThisLanguage();
  await startSignedIn();
  await openSidebar();
  await picture('sidebar');
  await userEvent.longPress(await find(/Trip to Lisbon/, { hidden: true }));
  await picture('sidebar-menu');
  await closeLayers();

  await choose(t('common.chatList.actions.rename'));
  await focus(await findField(/./));
  await picture('sidebar-rename-keyboard');
  await hideKeyboard();
  await closeLayers();
  await choose(t('common.chatList.actions.delete'));
  await picture('sidebar-delete');
  await closeLayers();
  await choose(t('common.chat.messageActions.info'));
  await picture('sidebar-stats');
  await closeLayers();

  await act(() => router.push('/chats'));
  await picture('chat-list-recents');
  await tap(t('common.chatList.filter.sortBy'));
  await picture('chat-list-filter');
  await closeLayers();
  await tap(t('common.chatList.tabs.folders'), { role: 'tab' });
  await picture('chat-list-folders');
  await tap(t('common.chatList.tabs.chats'), { role: 'tab' });
  await picture('chat-list-chats');
});
