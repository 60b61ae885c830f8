import { expect, test, vi } from 'vitest';
import { parkDraftCore, type ParkedDraftTransport } from './parkDraftCore';

const NOT_FOUND = { response: { status: 404 } };
const stored = { id: 'old', saved: true, folderId: 'work', prompt: '', plugins: ['p'], smartPasteEnabled: false };

function transportWithoutDraft(created: unknown = { id: 'new' }) {
  return {
    post: vi.fn<ParkedDraftTransport['post']>(async () => ({ data: created })),
    patch: () => Promise.reject(NOT_FOUND),
  };
}

test("a draft that is gone is created again, with its conversation's settings", async () => {
  const transport = transportWithoutDraft();
  const parked = await parkDraftCore({ transport, now: () => 'now' }, stored, { promptText: 'Hi' });

  expect(parked).toMatchObject({ id: 'new', title: 'Hi', saved: true, metadata: { is_draft: true } });
  expect(transport.post.mock.calls[0]?.[1]).toStrictEqual({
    owner: '',
    dialogFolder: 'work',
    title: 'Hi',
    last_modified_timestamp: 'now',
    creation_timestamp: 'now',
    dialog: [],
    metadata: { source: 'user', llm_state: 'created', is_draft: true },
    draft: { prompt_text: 'Hi', updated_at: expect.any(String), version: 1 },
    smartPasteEnabled: false,
    plugins: ['p'],
  });
});

test('a draft that was deleted here, before or during its park, does not come back', async () => {
  const transport = transportWithoutDraft();
  const isDraftPersistenceSuppressed = vi.fn(() => true).mockReturnValueOnce(false);
  const park = () => parkDraftCore({ transport, isDraftPersistenceSuppressed }, stored, {});

  await expect(park()).rejects.toBe(NOT_FOUND);
  await expect(park()).rejects.toThrow('Draft persistence suppressed after delete');
  expect(transport.post).not.toHaveBeenCalled();
});

test('a creation without an id is a failure', async () => {
  await expect(parkDraftCore({ transport: transportWithoutDraft({}) }, { id: '' }, {})).rejects.toThrow(
    'did not return an ID',
  );
});
