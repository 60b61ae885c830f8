import { test } from '@jest/globals';
import { fireEvent, screen } from '@testing-library/react-native';
import { translate as t } from '@/i18n/translate';
import { DEMO_RUNS } from '../../portal/media/seedMedia.ts';
import { openChat, send, startSignedIn } from '../support/flows';
import { control } from '../support/host';
import { focus, hideKeyboard } from '../support/keyboard';
import { closeLayers, fill, findField, see, tap } from '../support/phone';
import { picture, useAccountInThisLanguage } from './picture';

const CHATS = {
  'messages-tools': 'Trip to Lisbon',
  'messages-markdown': 'Postgres index cheat sheet',
  'messages-branches': 'Sorting in TypeScript',
  'chat-media-runs': 'Poster ideas',
  'chat-media-picture': 'A poster',
  'messages-short': 'Boiling an egg',
};
const LONG_TEXT = 'One line\nand another that is much longer than the field is wide, so it wraps\n3\n4\n5\n6\n7\n8';
const ANSWER = 'First a table:\n\n| City | People |\n|---|---|\n| Köln | 1.1 m |\n\n- a point\n- another one';

test('conversations', async () => {
  useAccountInThisLanguage();
  control.addConversation({ title: 'A poster', messages: ['Draw one', `Here.\n\n[MEDIA:image:${DEMO_RUNS.image}]`] });
  await startSignedIn();
  await picture('messages-empty');
  for (const [name, title] of Object.entries(CHATS)) {
    await openChat(title);
    await picture(name);
  }

  await tap(t('common.chat.messageActions.copy'));
  await picture('messages-copy-menu');
  await closeLayers();
  await fireEvent.press(
    screen.container.queryAll(({ props }) => props['aria-haspopup'] === 'menu' && props.accessibilityHint).at(-1)!,
  );
  await picture('messages-bubble-menu');
  await closeLayers();

  await focus(await findField(/Brimora/));
  await picture('composer-keyboard');
  await fill(/Brimora/, LONG_TEXT);
  await picture('composer-long-keyboard');
  await tap(t('common.chat.composer.expand'));
  await picture('composer-expanded-keyboard');
  await closeLayers();
  await hideKeyboard();

  control.scriptAnswer({ text: ANSWER, holdAfter: ANSWER.length - 5 });
  await send('Tell me');
  await see('a point');
  await picture('chat-streaming');
  control.releaseAnswers();
});
