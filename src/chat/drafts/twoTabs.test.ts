import { expect, test } from 'vitest';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { discardEmptyShells, findDiscardableShells } from '@/state/discardEmptyShells';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { loadSecondTab } from '@/testing/openSecondTab';

const secondTab = loadSecondTab();

/** The new chat holds "one", which is also parked, and the other tab shows it as well: as the new chat, or as a draft. */
async function setUp(otherShows: 'the new chat' | 'the draft') {
  const screen = await openChatScreenOnFakeClock();
  const { control, a, b, pass } = screen;
  changeComposerText('one');
  await pass(1000);
  fakeAppState.change('background');
  await pass(1000);
  const drafts = () => control.listConversations().filter(({ draft }) => draft);
  const other = (await secondTab).mountChatScreen(control, screen);
  other.switchTo(otherShows === 'the draft' ? drafts()[0]!.id : null);
  await pass(1000);
  const questions = () =>
    control
      .listConversations()
      .filter(({ id }) => id !== a && id !== b)
      .flatMap(({ id }) => control.readMessages(id).filter(({ role }) => role === 'user'))
      .map(({ content }) => content);
  return {
    ...screen,
    other,
    questions,
    draftTexts: () => drafts().map(({ draft }) => (draft as { prompt_text: string }).prompt_text),
  };
}

test('what was sent here leaves no copy in the new chat of another tab', async () => {
  const { ask, visit, pass, questions, draftTexts, a } = await setUp('the new chat');
  await ask('one two', 20_000);
  await visit(a);
  await visit(null);
  await pass(20_000);
  expect([questions(), draftTexts(), composerText()]).toEqual([['one two'], [], '']);
});

test.each(['the new chat', 'the draft'] as const)(
  'what another tab sent from %s leaves no copy here',
  async (shown) => {
    const { other, pass, questions, draftTexts } = await setUp(shown);
    void other.send('one two');
    await pass(20_000);
    fakeAppState.change('active');
    await pass(1000);
    fakeAppState.change('background');
    await pass(20_000);
    expect([questions(), draftTexts(), composerText()]).toEqual([['one two'], [], '']);
  },
);

test.each(['before', 'after'])(
  'what another tab writes in that draft %s this one goes on stays, too',
  async (order) => {
    const { other, pass, draftTexts, a, visit } = await setUp('the draft');
    async function goOnHere(): Promise<void> {
      changeComposerText('one here');
      await pass(1000);
      await visit(a);
      await pass(20_000);
      discardEmptyShells(await findDiscardableShells(a));
      await pass(1000);
    }
    if (order === 'after') await goOnHere();
    // The other tab's modules are the ones that were loaded last.
    const { changeComposerText: typeThere } = await import('@/chat/state/visit');
    typeThere('one there');
    await pass(1000);
    if (order === 'before') await goOnHere();
    other.switchTo(a);
    await pass(20_000);
    expect(draftTexts().sort()).toEqual(['one here', 'one there']);
  },
);
