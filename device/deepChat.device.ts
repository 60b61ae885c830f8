import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import type { TestInstance } from 'test-renderer';
import { layOut } from './layout/arrange';
import { scrolledTo } from './layout/scrolling';
import { openChat, send, startSignedIn } from './support/flows';
import { control } from './support/host';
import { focus, hideKeyboard } from './support/keyboard';
import { find, findField, see, settle, tap, until } from './support/phone';

// The stored document nests two levels for each message, and the engine's JSON writer stops at 512.
const EXCHANGES = 150;

function listAround(text: string): TestInstance {
  let list = screen.getByText(text);
  while (list.type !== 'RCTScrollView') list = list.parent!;
  return list;
}

/** How far down the message list a text begins: 0 is its upper edge, 1 its lower one. */
function placeInList(text: string): number {
  const views = layOut();
  const { page, frame } = views.get(listAround(text))!;
  return (views.get(screen.getByText(text))!.page.y - page.y) / frame.height;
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

  const list = listAround(`Answer ${EXCHANGES - 1}`);
  await focus(await findField(/Brimora/));
  const { offset, range } = layOut().get(list)!;
  expect(offset!.y).toBeCloseTo(range!.y, 0);
  await hideKeyboard();

  control.scriptAnswer({ text: 'Another answer' });
  await tap('Regenerate');
  await settle();
  await tap('Grok 4.5');
  await until(() => expect(lastStored()).toBe('Another answer'));

  await find('Previous branch');
  await settle();
  expect(placeInList('Another answer')).toBeCloseTo(0.5, 1);
  await tap('Previous branch');
  await until(() => expect(lastStored()).toBe(`Answer ${EXCHANGES - 1}`));
  await settle();

  scrolledTo.set(list, { x: 0, y: layOut().get(list)!.offset!.y - 600 });
  await settle();
  const longQuestion = 'A line of many\n'.repeat(60);
  control.scriptAnswer({ text: 'Something else' });
  await tap(/^Question/);
  await tap('Edit', { role: 'menuitem', hidden: true });
  await send(longQuestion);
  await see('Something else');
  await settle();
  // It may begin lower than the others, if the composer is still high from the long question.
  expect(placeInList('Something else')).toBeLessThan(0.8);

  const questions = { 'To a short question': 'And now?', 'To a long one': longQuestion };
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

  control.scriptAnswer({ text: 'Half of it', error: 'The model stopped' });
  await send('And then?');
  control.scriptAnswer({ text: 'All of it' });
  await tap('Retry send');
  await see('All of it');
  await settle();
  expect(placeInList('All of it')).toBeCloseTo(0.5, 1);
});
