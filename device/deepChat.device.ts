import { expect, test } from '@jest/globals';
import { openChat, startSignedIn } from './support/flows';
import { control } from './support/host';
import { find, settle, tap, until } from './support/phone';

// The stored document nests two levels for each message, and the engine's JSON writer stops at 512.
const EXCHANGES = 150;

test('a chat of 300 messages is regenerated and switched back', async () => {
  const id = control.addConversation({
    title: 'A very long chat',
    messages: Array.from({ length: EXCHANGES }, (_, index) => [`Question ${index}`, `Answer ${index}`]).flat(),
  });
  const lastStored = () => control.readMessages(id).at(-1)?.content;
  control.patchSettings({ simplifiedChatView: false });
  await startSignedIn();
  await openChat('A very long chat');

  control.scriptAnswer({ text: 'Another answer' });
  await tap('Regenerate');
  await settle();
  await tap('Grok 4.5');
  await until(() => expect(lastStored()).toBe('Another answer'));

  await find('Previous branch');
  await settle();
  await tap('Previous branch');
  await until(() => expect(lastStored()).toBe(`Answer ${EXCHANGES - 1}`));
});
