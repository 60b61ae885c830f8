import { expect, test } from 'vitest';
import { startChatWith } from '@/chat/startChatWith';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { fileContentName } from '@/core/uploads/fileContent';
import type { UploadEvent } from '@/core/uploads/types';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { wait } from '@/platform/wait';
import { findDiscardableShells } from '@/state/discardEmptyShells';
import { withDrafts } from '@/state/drafts/composerDrafts';
import { persistCurrentComposerDraft, updateDraft } from '@/state/drafts/openDraft';
import { forgetDeletedChat } from '@/state/forgetDeletedChat';
import { answerUploads, picked, stored } from '@/testing/answerUploads';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';

const FAILED: UploadEvent = { phase: 'error', error: 'Unreadable' };

async function setUp() {
  const screen = await openChatScreenOnFakeClock();
  const { control, pass, uploads } = screen;
  const held = new Map<string, (last: UploadEvent) => void>();
  answerUploads((name) => new Promise((resolve) => held.set(name, resolve)));
  return {
    ...screen,
    /** Writes a text and attaches files whose uploads last until `end`. */
    attach: async (text: string, ...names: string[]) => {
      changeComposerText(text);
      uploads.addFiles(names.map(picked));
      await pass(1000);
    },
    end: async (name: string, last = stored(name)) => {
      held.get(name)!(last);
      await pass(1000);
    },
    shown: () => [
      composerText(),
      ...uploads.getAttachments().map(({ metadata, status }) => `${metadata.filename} ${status}`),
    ],
    drafts: () => control.listConversations().flatMap(({ id, draft }) => (draft ? { id, draft } : [])),
  };
}

test.each(['the new chat', 'an answered chat'])(
  'files that are uploading when %s is left come back with its text, finished or not',
  async (chat) => {
    const { a, b, visit, attach, end, shown, uploads } = await setUp();
    const left = chat === 'the new chat' ? null : a;
    await visit(left);
    await attach('Look', 'early.txt', 'broken.txt', 'late.txt');
    await visit(b);
    expect(shown()).toEqual(['']);
    await end('early.txt');
    await end('broken.txt', FAILED);

    await visit(left);
    expect(shown()).toEqual(['Look', 'early.txt ready', 'broken.txt error', 'late.txt uploading']);
    uploads.remove(uploads.getAttachments()[1]!.id);
    await end('late.txt');
    await visit(b);
    await visit(left);
    expect(shown()).toEqual(['Look', 'early.txt ready', 'late.txt ready']);
  },
);

test('a chat that is left before its draft has loaded keeps text and files', async () => {
  const { a, b, visit, attach, end, shown, switchTo, pass } = await setUp();
  await visit(a);
  await attach('Look', 'one.txt');
  await end('one.txt');
  await visit(b);
  fakeKeyValueStore.before = () => wait(10);
  switchTo(a);
  await pass(15);
  switchTo(b);
  await pass(1000);
  fakeKeyValueStore.before = () => undefined;
  await visit(a);
  expect(shown()).toEqual(['Look', 'one.txt ready']);
});

test('running uploads go along when the new chat is opened as a draft, and the portal gets the one that finishes there', async () => {
  const { a, visit, attach, end, shown, drafts } = await setUp();
  await attach('', 'one.txt', 'two.txt');
  await visit(a);
  await visit(drafts()[0]!.id);
  expect(shown()).toEqual(['', 'one.txt uploading', 'two.txt uploading']);
  await end('one.txt');
  await visit(a);
  await end('two.txt');
  expect(drafts()).toMatchObject([{ draft: { file_contents: [{ file_id: 'one.txt' }, { file_id: 'two.txt' }] } }]);
  await visit(null);
  expect(shown()).toEqual(['']);
});

test.each(['another text goes into the new chat', 'the new chat replaces an unused conversation'])(
  'running uploads follow their draft when %s',
  async (what) => {
    const { control, a, visit, pass, attach, end, shown, drafts } = await setUp();
    const isReplaced = what.includes('unused');
    const unused = control.addConversation({ title: 'New Conversation', messages: [] });
    await visit(isReplaced ? unused : null);
    await attach('Look', 'late.txt');
    if (isReplaced) await findDiscardableShells(unused);
    else void startChatWith('Other', persistCurrentComposerDraft);
    await pass(1000);
    await visit(a);
    await end('late.txt');
    await visit(isReplaced ? null : drafts()[0]!.id);
    expect(shown()).toEqual(['Look', 'late.txt ready']);
  },
);

test('a file without a text gets a draft of its own when another text goes into the new chat', async () => {
  const { pass, attach, end, drafts } = await setUp();
  await attach('', 'late.txt');
  void startChatWith('Other', persistCurrentComposerDraft);
  await pass(5000);
  await end('late.txt');
  expect(drafts()).toMatchObject([{ draft: { file_contents: [{ file_id: 'late.txt' }] } }]);
});

test('a file that was added during the first send stays with the conversation', async () => {
  const { a, visit, attach, end, shown, ask, activeId } = await setUp();
  void ask('First');
  await attach('Next', 'late.txt');
  const id = activeId();
  await visit(a);
  await end('late.txt');
  await visit(id);
  expect(shown()).toEqual(['Next', 'late.txt ready']);
});

test.each(['its chat is deleted', 'the session ends'])('nothing is written when %s during an upload', async (what) => {
  const { a, b, visit, attach, end, shown, changeAccount } = await setUp();
  await visit(a);
  await attach('', 'late.txt');
  await visit(b);
  await (what === 'the session ends' ? changeAccount() : forgetDeletedChat(a));
  await end('late.txt');
  await visit(a);
  expect(shown()).toEqual(['']);
  expect(await withDrafts(({ read }) => read(a))).toMatchObject({ fileContents: [] });
});

test.each(['stays open', 'is written in elsewhere', 'is left and entered again'])(
  'files keep the order in which they were picked when their chat %s, whichever is ready first',
  async (what) => {
    const { a, b, visit, attach, end, shown } = await setUp();
    const isLeft = what.includes('left');
    await visit(a);
    await attach('Look', '1', '2', '3', '4');
    if (isLeft) await visit(b);
    await end('3');
    await end('2');
    if (what.includes('elsewhere')) await updateDraft(a, (draft) => ({ ...draft, text: 'Look here' }));
    else await visit(a);
    expect(shown().slice(1)).toEqual(['1 uploading', '2 ready', '3 ready', '4 uploading']);

    if (isLeft) await visit(b);
    await end('4');
    await end('1');
    await visit(b);
    expect((await withDrafts(({ read }) => read(a))).fileContents.map(fileContentName)).toEqual(['1', '2', '3', '4']);
  },
);

test.each(['open', 'left'])(
  'a portal that gives no ids may store two files of one name in a chat that is %s',
  async (state) => {
    const { a, b, visit, attach, end, uploads } = await setUp();
    const endWith = (text: string) =>
      end('notes.txt', { phase: 'complete', result: { text, metadata: { source: 'notes.txt' } } });
    const texts = () => uploads.buildSendPayload().fileContents.map(({ text }) => text);
    for (const text of ['one', 'two', 'three']) {
      await visit(a);
      await attach('Look', 'notes.txt');
      if (state === 'left') await visit(b);
      await endWith(text);
    }
    await visit(a);
    expect(texts()).toEqual(['one', 'two', 'three']);
    uploads.remove(uploads.getAttachments()[0]!.id);
    await visit(b);
    await visit(a);
    expect(texts()).toEqual(['two', 'three']);
  },
);
