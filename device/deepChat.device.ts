import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import { layOut } from './layout/arrange';
import { openChat, send, startSignedIn } from './support/flows';
import { control } from './support/host';
import { find, see, settle, tap, until } from './support/phone';

// The stored document nests two levels for each message, and the engine's JSON writer stops at 512.
const EXCHANGES = 150;

/** How far down the message list a text begins: 0 is its upper edge, 1 its lower one. */
function placeInList(text: string): number {
  const views = layOut();
  const shown = screen.getByText(text);
  let list = shown;
  while (list.type !== 'RCTScrollView') list = list.parent!;
  const { page, frame } = views.get(list)!;
  return (views.get(shown)!.page.y - page.y) / frame.height;
}

test('a chat of 300 messages is regenerated, switched back, and shows where each new answer begins', async () => {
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
  await settle();

  const questions = { 'To a short question': 'And now?', 'To a long one': 'A line of many\n'.repeat(60) };
  for (const [beginning, question] of Object.entries(questions)) {
    const text = `${beginning}${'\n\nIt goes on until the screen is full.'.repeat(40)}`;
    control.scriptAnswer({ text, holdAfter: 100 });
    await send(question);
    await see(beginning);
    await settle();
    expect(placeInList(beginning)).toBeCloseTo(0.5);
    control.releaseAnswers();
    await until(() => expect(lastStored()).toBe(text));
    await settle();
  }
});
