import { expect, test } from 'vitest';
import { SECOND_USER } from '../seed/accounts.ts';
import { DEMO_CHATS, DEMO_FOLDERS } from '../seed/ids.ts';
import { openPortal } from '../testing/openPortal.ts';
import { omit } from '../values.ts';

const dialogPath = (id: string) => `/api/storage?type=dialog&id=${id}`;

test('the flat form follows a switched branch and carries the subtrees', async () => {
  const { ask } = await openPortal();
  const path = dialogPath(DEMO_CHATS.branched);
  const { body: before } = await ask('GET', path);
  expect(before.messages[0].responses[0].responses[0].responses).toHaveLength(3);

  const { body: raw } = await ask('GET', `${path}&raw=true`);
  expect((await ask('PUT', path, raw)).body.unsupportedFields).toEqual(['owner_id']);
  await ask('PUT', path, { ...omit(raw, ['owner_id']), activeDialogIndex: 0 });
  expect((await ask('GET', path)).body).toMatchObject({
    owner_id: raw.owner_id,
    messages: [{ role: 'user', content: 'How do I sort an array?' }, { role: 'assistant' }],
  });
});

test('a patch merges metadata, removes the draft and moves the index row', async () => {
  const { ask } = await openPortal();
  const changes = { metadata: { is_draft: false }, draft: null, folderId: DEMO_FOLDERS.work };
  const { body } = await ask('PATCH', dialogPath(DEMO_CHATS.draft), changes);
  expect(body).not.toHaveProperty('draft');
  expect((await ask('GET', '/api/storage?type=index')).body.conversations).toContainEqual(
    expect.objectContaining({
      id: DEMO_CHATS.draft,
      dialogFolder: DEMO_FOLDERS.work,
      folderId: DEMO_FOLDERS.work,
      metadata: { source: 'user', llm_state: 'created', is_draft: false },
    }),
  );
});

const node = (nodeId: string) => ({ type: 'user', text: '', nodeId });

test.each([
  ['the flat form', { messages: [] }],
  ['a repeated node id', { dialog: [node('a'), node('a')] }],
  ['eleven versions', { dialog: Array.from({ length: 11 }, (_, index) => node(`n${index}`)) }],
])('refuses to store %s', async (_, document) => {
  const { ask, control } = await openPortal();
  expect((await ask('PUT', dialogPath(DEMO_CHATS.short), document)).status).toBe(400);
  expect(control.readMessages(DEMO_CHATS.short)).toHaveLength(2);
});

test.each(['GET', 'PATCH', 'DELETE'])("%s of another account's conversation answers 404", async (method) => {
  const { ask, control } = await openPortal();
  const { access_token } = control.issueTokens(SECOND_USER.email);
  expect((await ask(method, dialogPath(DEMO_CHATS.short), undefined, access_token)).status).toBe(404);
});

test('a settings save replaces everything but what the server owns', async () => {
  const { ask, control } = await openPortal();
  control.patchSettings({ encryptionConfig: { version: 1 } });
  const { body } = await ask('POST', '/api/storage?type=settings', { darkMode: 'light' });
  expect(body).toEqual({ darkMode: 'light', encryptionConfig: { version: 1 } });
});

test('a very long conversation travels in both forms, at a size that grows with its length', async () => {
  const { ask, send, control } = await openPortal({ seed: 'empty' });
  const messages = Array.from({ length: 6000 }, (_, index) => `Message "${index}"`);
  const path = dialogPath(control.addConversation({ title: 'Long', messages }));

  const { body: raw } = await ask('GET', `${path}&raw=true`);
  expect((await ask('PUT', path, omit(raw, ['owner_id']))).status).toBe(200);
  const flat = await (await send('GET', path)).text();
  expect(flat.length).toBeLessThan(messages.length * 1000);
  expect(JSON.parse(flat).messages.map(({ content }: { content: string }) => content)).toEqual(messages);
}, 20_000);
