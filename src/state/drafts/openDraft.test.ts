import { expect, test } from 'vitest';
import { EMPTY_DRAFT } from '@/core/drafts/newestDraft';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT, withDrafts } from './composerDrafts';
import { openDraft, persistCurrentComposerDraft } from './openDraft';

const file = { file_id: 'f1', metadata: { source: 'a.txt' } };
const withFile = (text: string) => ({ ...EMPTY_DRAFT, text, fileContents: [file] });
const uploading = { ...EMPTY_DRAFT, pendingUploadFileNames: ['b.txt'] };

/** The new chat held `saved` when another tab opened it as a draft, which holds `there` by now. Here, `typed` follows. */
test.each([
  { what: 'goes on here', saved: withFile('one'), there: withFile('one'), typed: ['one two'], left: EMPTY_DRAFT },
  { what: 'has a file only', saved: withFile(''), there: withFile(''), typed: ['one'], left: EMPTY_DRAFT },
  { what: 'was replaced here', saved: withFile('one'), there: withFile('one'), typed: ['two'], left: withFile('one') },
  { what: 'goes on in both', saved: withFile('one'), there: withFile('two'), typed: ['one 2'], left: withFile('two') },
  { what: 'is shortened', saved: withFile('one'), there: withFile('one'), typed: ['one 2', 'one'], left: EMPTY_DRAFT },
  { what: 'was never here', saved: EMPTY_DRAFT, there: uploading, typed: ['one'], left: uploading },
])('a draft that another tab took from the new chat and that $what', async ({ saved, there, typed, left }) => {
  let content: ComposerDraftInput = EMPTY_DRAFT;
  await withDrafts(({ write }) => write(NEW_CHAT, saved));
  await openDraft(NEW_CHAT, { read: () => content, fill: (next) => (content = next) });
  await withDrafts(async ({ write }) => {
    await write('c1', there);
    await write(NEW_CHAT, { ...EMPTY_DRAFT, movedTo: 'c1' });
  });

  for (const text of typed) {
    content = { ...content, text };
    await persistCurrentComposerDraft();
  }

  const [draft, newChat] = await withDrafts(({ read }) => Promise.all([read('c1'), read(NEW_CHAT)]));
  expect(draft).toMatchObject(left);
  expect(newChat).toMatchObject({ text: typed.at(-1), fileContents: saved.fileContents });
});
