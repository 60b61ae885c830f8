import { describe, expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationsQuery } from '@/api/sharedQueries';
import { deleteConversation, patchConversation } from '@/api/storage/conversations';
import { deleteChat } from '@/chat-list/menu/conversationActions';
import { handleEditUserMessage } from '@/chat/branching/editMode';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { shownMessagesOf } from '@/chat/state/chatEntries';
import { changeComposerText, composerText } from '@/chat/state/visit';
import type { MentionItem } from '@/core/mentions/types';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { wait } from '@/platform/wait';
import { loadComposerDraft, saveComposerDraft } from '@/state/drafts/composerDrafts';
import { loadParkedNewChatDraftId } from '@/state/drafts/parkedNewChatDraftId';
import { connectionLost } from '@/testing/inProcessPortal';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { hang } from '@/testing/unreliableNetwork';
import { loadUnsentRecords } from './unsentRecords';

const A = ['a1', 'A1', 'a2', 'A2'];
const CHAT = { path: '/api/chat', times: 1 };
const READ = { method: 'GET', path: '/api/storage?type=dialog' };
const file = { file_id: 'f', text: 'The whole extracted text', metadata: { source: 'plan.txt' } };
const mention = { id: 'm', namespace: 'chats', title: 'Trip', icon: '', data: {}, addedAt: '' } as MentionItem;

async function openA() {
  const screen = await openChatScreenOnFakeClock();
  for (let answer = 0; answer < 3; answer++) screen.control.scriptAnswer({ text: 'Yes' });
  await screen.visit(screen.a);
  const composer = () => [composerText(), screen.uploads.getAttachments().length, screen.mentions.getMentions().length];
  return { ...screen, composer };
}

test('a slow message that fails after its chat went on returns to that composer, with file and mention', async () => {
  const { control, a, b, uploads, mentions, visit, ask, pass, restart, rows, composer } = await openA();
  control.addFault({ ...CHAT, status: 500, delayMs: 5000 });
  uploads.restoreFromFileContents([file]);
  mentions.resetMentions([mention]);
  await ask('First');
  await visit(b);
  await ask('b2', 1000);
  await visit(a);
  await ask('Second', 1000);
  await visit(b);
  await pass(5000);
  await restart(a);
  await pass(1000);
  expect([rows(), composer(), await loadUnsentRecords()]).toEqual([[...A, 'Second', 'Yes'], ['First', 1, 1], []]);
});

test.each([
  ['another file', { ...file, metadata: { source: 'other.txt' } }, ['Read this', 1, 0]],
  ['the same file, attached anew', { ...file, file_id: 'again' }, ['', 0, 0]],
])('whether a refused question returns to the composer when it is asked again with %s', async (_, next, expected) => {
  const { control, uploads, ask, composer } = await openA();
  control.addFault({ ...CHAT, status: 500 });
  for (const attached of [file, next]) {
    uploads.restoreFromFileContents([attached]);
    await ask('Read this', 1000);
  }
  expect(composer()).toEqual(expected);
});

test('messages that failed one after the other return in the order in which they were written', async () => {
  const { control, ask, pass, rows } = await openA();
  control.addFault({ path: '/api/*', status: 500 });
  for (const text of ['First', 'Second', 'Third']) await ask(text, 1000);
  control.clearFaults();
  await pass(60_000);
  expect([rows(), composerText()]).toEqual([[...A, 'Third'], 'First\n\nSecond']);
});

test('an unsent message of another tab shows here only once that tab is closed', async () => {
  const { control, ask, pass, restart, rows, errorLine, a } = await openA();
  control.addFault({ ...CHAT, status: 500 });
  await ask('First', 1000);
  for (const [key, text] of fakeKeyValueStore.entries) {
    if (!key.includes('unsentMessage')) continue;
    fakeKeyValueStore.entries.set(key, JSON.stringify({ ...JSON.parse(text), tab: 'other' }));
  }
  await restart(a);
  await pass(1000);
  expect([rows(), errorLine()]).toEqual([A, undefined]);

  fakeBrowserTabs.closed.add('other');
  await restart(a);
  await pass(1000);
  expect([rows(), errorLine()?.canRetry]).toEqual([[...A, 'First'], true]);
});

test('a message that arrived unconfirmed does not return when the chat goes on in another branch', async () => {
  const { control, a, network, ask, pass, rows } = await openA();
  const { carry } = network;
  control.addFault({ ...READ, status: 500, skip: 2, times: 1 });
  network.carry = (exchange) =>
    carry(exchange).then((answer) => (exchange.path === '/api/chat' ? Promise.reject(connectionLost()) : answer));
  await ask('a3');
  network.carry = carry;
  handleEditUserMessage(shownMessagesOf(a)[0]!);
  await ask('Other');
  await pass(10_000);
  expect([rows(), composerText(), await loadUnsentRecords()]).toEqual([['Other', 'Yes'], '', []]);
});

test('a message on its way back into the composer is on the device at every moment', async () => {
  const { control, ask } = await openA();
  control.addFault({ ...CHAT, status: 500 });
  await ask('First', 1000);
  const isHeld: boolean[] = [];
  fakeKeyValueStore.before = () => {
    isHeld.push([...fakeKeyValueStore.entries.values()].some((value) => value.includes('First')));
  };
  await ask('Second', 1000);
  expect([composerText(), await loadUnsentRecords(), new Set(isHeld)]).toEqual(['First', [], new Set([true])]);
});

describe('after a reload', () => {
  test.each([
    ['message', undefined, [...A, 'New']],
    ['edit', 2, ['a1', 'A1', 'New']],
    ['edit of the first message', 0, ['New']],
  ])('a refused %s stands in its chat with its retry, which stores it once', async (_name, edited, expected) => {
    const { control, a, b, ask, pass, visit, restart, rows, errorLine, stored } = await openA();
    control.switchOn('chat-500');
    if (edited !== undefined) handleEditUserMessage(shownMessagesOf(a)[edited]!);
    await ask('New');
    changeComposerText('PS');
    await pass(1000);
    await restart(b);
    await visit(a);
    expect([rows(), composerText(), errorLine()]).toEqual([
      expected,
      'PS',
      { error: 'The model is unavailable', canRetry: true },
    ]);

    await Promise.all([handleRetryLastSend(), pass(2000)]);
    expect([stored(a), await loadUnsentRecords()]).toEqual([[...expected, 'Yes'], []]);
    expect(JSON.stringify(control.readConversation(a)).match(/"New"/g)).toHaveLength(1);
  });

  test('a message that is still on its way is answered, and never reaches the composer', async () => {
    const { control, a, ask, pass, restart, rows, errorLine } = await openA();
    control.addFault({ ...CHAT, delayMs: 3000 });
    await ask('a3');
    await restart(a);
    await pass(1000);
    expect([rows(), errorLine(), composerText()]).toEqual([[...A, 'a3'], undefined, '']);
    await pass(10_000);
    expect([rows(), errorLine(), composerText(), await loadUnsentRecords()]).toEqual([
      [...A, 'a3', 'Yes'],
      undefined,
      '',
      [],
    ]);
  });

  test('a message that never arrived gets its retry, under the same node id and with its trimmed file', async () => {
    const { a, network, uploads, ask, pass, restart, errorLine, chatRequests } = await openA();
    const { carry } = network;
    network.carry = (exchange) => (exchange.path === '/api/chat' ? hang() : carry(exchange));
    uploads.restoreFromFileContents([file]);
    await ask('a3');
    const nodeId = shownMessagesOf(a).at(-1)?.nodeId;
    network.carry = carry;
    await restart(a);
    await pass(8000);
    expect(errorLine()).toEqual({ error: 'This message was not sent.', canRetry: true });
    await Promise.all([handleRetryLastSend(), pass(2000)]);
    expect(chatRequests()).toMatchObject([{ messages: [{ nodeId, fileContents: [{ file_id: 'f', text: '' }] }] }]);
  });
});

test('a message that the server has lacked for a minute is looked for only once at each start', async () => {
  const { a, network, control, ask, pass, visit, restart, errorLine } = await openA();
  network.setOffline(true);
  await ask('a3', 1000);
  network.setOffline(false);
  await pass(90_000);
  control.clearRequests();
  await restart(null);
  await pass(90_000);
  expect(control.requests(READ).filter(({ path }) => path.includes(a))).toHaveLength(1);
  await visit(a);
  expect(errorLine()?.canRetry).toBe(true);
});

test('a device that can store nothing does not stop the send, and loses no message that comes back', async () => {
  const { a, control, ask, stored } = await openA();
  fakeKeyValueStore.before = () => Promise.reject(new Error('Blocked'));
  control.addFault({ ...CHAT, status: 500 });
  await ask('First', 1000);
  await ask('a3', 2000);
  expect([stored(a), composerText()]).toEqual([[...A, 'a3', 'Yes'], 'First']);
});

test.each(['is left', 'is reloaded'])(
  'a message into a chat deleted elsewhere goes to the new chat when it %s',
  async (how) => {
    const { a, uploads, ask, pass, visit, restart, composer } = await openA();
    await deleteConversation(a);
    uploads.restoreFromFileContents([file]);
    await ask('a3', 2000);
    await (how === 'is left' ? visit(null) : restart(null));
    await pass(1000);
    expect([composer(), await loadUnsentRecords()]).toEqual([['a3', 1, 0], []]);
  },
);

test.each(['typed', 'rewritten'])(
  'what was only %s in a chat deleted elsewhere goes to the new chat, too',
  async (how) => {
    const { a, visit, composer } = await openA();
    await queryClient.prefetchQuery(conversationsQuery);
    if (how === 'rewritten') handleEditUserMessage(shownMessagesOf(a)[0]!);
    changeComposerText('Half a thought');
    await deleteConversation(a);
    await visit(null);
    expect(composer()).toEqual(['Half a thought', 0, 0]);
  },
);

test('nothing of a chat that is deleted here goes to the new chat, however slow the device', async () => {
  const { a, control, ask, pass, composer } = await openA();
  control.addFault({ ...CHAT, status: 500 });
  await ask('Refused', 1000);
  changeComposerText('Half a thought');
  fakeKeyValueStore.before = () => wait(10);
  await Promise.all([deleteChat(queryClient, a), pass(5000)]);
  expect(composer()).toEqual(['', 0, 0]);
});

test('a text stays in its chat if the portal has only failed to find that for a while', async () => {
  const { a, control, pass, visit, composer } = await openA();
  await queryClient.prefetchQuery(conversationsQuery);
  changeComposerText('Half a thought');
  control.addFault({ ...READ, status: 404 });
  await visit(a);
  await pass(5000);
  control.clearFaults();
  await visit(null);
  expect(composer()).toEqual(['', 0, 0]);
  await visit(a);
  expect(composer()).toEqual(['Half a thought', 0, 0]);
});

test("an idle tab doesn't erase another tab's text", async () => {
  const { a, visit } = await openA();
  await saveComposerDraft(a, 'From the other tab');
  await visit(null);
  await saveComposerDraft('__draft__', 'Also from there');
  fakeAppState.change('background');
  await visit(a);
  expect([composerText(), await loadComposerDraft('__draft__')]).toEqual(['From the other tab', 'Also from there']);
});

describe("the new chat's parked draft", () => {
  async function park() {
    const screen = await openA();
    await screen.visit(null);
    changeComposerText('Idea');
    screen.uploads.restoreFromFileContents([file]);
    await screen.visit(screen.a);
    return { ...screen, draftId: (await loadParkedNewChatDraftId())! };
  }

  test('is read again after a 503, and is not overwritten meanwhile', async () => {
    const { control, visit, pass, composer, draftId } = await park();
    control.addFault({ ...READ, status: 503, times: 2 });
    await visit(null);
    changeComposerText('Idea, more');
    fakeAppState.change('background');
    fakeAppState.change('active');
    await pass(5000);
    expect(composer()).toEqual(['Idea, more', 1, 0]);
    expect(control.readConversation(draftId)?.draft).toMatchObject({ file_contents: [{ file_id: 'f' }] });
  });

  test('no longer belongs to the new chat once it is opened, even before its creation was answered', async () => {
    const { control, network, a, visit, pass } = await openA();
    await visit(null);
    changeComposerText('Idea');
    network.carry = async ({ method, deliver }) => {
      const answer = await deliver();
      if (method === 'POST') await wait(3000);
      return answer;
    };
    await visit(a);
    await visit(control.listConversations().find(({ draft }) => draft)!.id);
    await pass(5000);
    expect([composerText(), await loadParkedNewChatDraftId()]).toEqual(['Idea', null]);
  });

  test.each([
    ['changed', { draft: { prompt_text: 'Better idea', updated_at: 'elsewhere' } }, 'Better idea'],
    ['sent', { metadata: { is_draft: false }, draft: null }, ''],
  ])(
    'follows another device that has %s it, as soon as the app is back and there is a network',
    async (_, change, text) => {
      const { network, visit, pass, composer, draftId } = await park();
      await visit(null);
      fakeAppState.change('background');
      await Promise.all([patchConversation(draftId, change), pass(1000)]);
      network.setOffline(true);
      fakeAppState.change('active');
      await pass(500);
      expect(composer()[0]).toBe('Idea');
      network.setOffline(false);
      await pass(5000);
      expect(composer()).toEqual([text, 0, 0]);
    },
  );

  test.each(['another', 'the new'])('stays deleted when it is deleted while %s chat is open', async (which) => {
    const { control, b, visit, pass, composer, draftId } = await park();
    if (which === 'the new') await visit(null);
    await Promise.all([deleteChat(queryClient, draftId), pass(100)]);
    for (const id of [b, null, b, null]) await visit(id);
    expect([composer(), control.listConversations().length]).toEqual([['', 0, 0], 2]);
  });

  test.each([
    ['stays deleted', 'Idea', ''],
    ['comes back with what was added here', 'Idea, more', 'Idea, more'],
  ])('%s when another device deletes it while it is open', async (_, text, expected) => {
    const { b, visit, pass, composer, draftId } = await park();
    await visit(draftId);
    changeComposerText(text);
    await Promise.all([deleteConversation(draftId), pass(100)]);
    await visit(draftId);
    await pass(5000);
    for (const id of [b, null]) await visit(id);
    expect(composer()[0]).toEqual(expected);
  });
});
