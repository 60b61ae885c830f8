import { test } from '@jest/globals';
import { translate as t } from '@/i18n/translate';
import { openChat, startSignedIn } from '../support/flows';
import { focus, hideKeyboard } from '../support/keyboard';
import { closeLayers, fill, find, findField, settle, tap } from '../support/phone';
import { picture, useAccountInThisLanguage } from './picture';

/** A row's name begins with its label; its value follows. */
const row = (label: string) => new RegExp(`^${label.replaceAll(/[()]/g, '.')}`);

test('the sheets of a chat', async () => {
  useAccountInThisLanguage();
  await startSignedIn();
  await openChat('Boiling an egg');

  const sheets = {
    'chat-settings': t('common.chat.composer.openChatSettings'),
    'conversation-settings': t('common.chat.openConversationSettings'),
    'answer-info': t('common.chat.messageActions.info'),
    'answer-report': t('common.chat.messageActions.flag'),
    'sidebar-share': t('common.chat.messageActions.share'),
    tools: t('common.chat.tools.pillState.auto'),
  };
  for (const [name, label] of Object.entries(sheets)) {
    await tap(label);
    await picture(name);
    await closeLayers();
  }

  await tap(t('common.chat.messageActions.audio'));
  await find(t('common.chat.messageActions.ttsStop'));
  await tap(t('common.chat.messageActions.ttsOptionsTitle'));
  await picture('answer-speech');
  await closeLayers();

  await tap(t('common.chat.openConversationSettings'));
  await tap(row(t('common.chat.selectModel')));
  await picture('model-picker');
  await closeLayers();

  await tap(t('common.chat.messageActions.share'));
  await settle();
  await focus(await findField(/./));
  await picture('sidebar-share-keyboard');
  await hideKeyboard();
  await closeLayers();

  await tap(t('common.chat.messageActions.flag'));
  await settle();
  await focus(await findField(/./));
  await picture('answer-report-keyboard');
  await hideKeyboard();
  await closeLayers();

  await tap(t('common.chat.composer.openChatSettings'));
  await settle();
  await tap(row(t('common.chat.settings.rows.addToFolder')));
  await picture('chat-settings-folder');
  await tap(row(t('common.chat.settings.folder.create')));
  await settle();
  await focus(await findField(/./));
  await picture('chat-settings-folder-keyboard');
  await hideKeyboard();
  await closeLayers();

  await focus(await findField(/Brimora/));
  await fill(/Brimora/, '@');
  await picture('mentions-keyboard');
});
