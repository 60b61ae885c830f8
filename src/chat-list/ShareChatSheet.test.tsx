import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { normalizeConversationFromIndex } from '@/core/conversations/normalizeConversationFromIndex';
import { fakeShare } from '@/platform/share/share.fake';
import { wait } from '@/platform/wait';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { ShareChatSheet } from './ShareChatSheet';

const FIRST = '11111111-1111-4111-8111-111111111111';
const SECOND = '22222222-2222-4222-8222-222222222222';
const RECORD = { id: 'share-1', secretUuid: 'secret-1' };

const sheet = (id: string, visible = true) => (
  <ShareChatSheet
    visible={visible}
    conversation={normalizeConversationFromIndex({ id, title: id })}
    onClose={() => {}}
  />
);
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
const passwordField = () => screen.findByLabelText<HTMLInputElement>('Optional Password Protection');

test.each([
  ['a link', 'another chat', RECORD, SECOND],
  ['a link', 'the same chat', RECORD, FIRST],
  ['a failure', 'another chat', new Response(null, { status: 500 }), SECOND],
])('%s of an earlier opening changes nothing in the opening for %s', async (_what, _chat, answer, nextId) => {
  const slowAnswer = Promise.withResolvers<unknown>();
  stubEndpoints({ 'POST /api/share': () => slowAnswer.promise });
  const { rerender } = renderWithProviders(sheet(FIRST));
  fireEvent.change(await passwordField(), { target: { value: 'hunter2' } });
  await press('Share for 1 Day');

  rerender(sheet(FIRST, false));
  rerender(sheet(nextId));
  await screen.findByRole('button', { name: 'Share for 1 Day', busy: false });
  slowAnswer.resolve(answer);
  await act(() => wait(50));

  expect(screen.getByText(nextId)).toBeTruthy();
  expect((await passwordField()).value).toBe('');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the form outlives an answer without a link, and the result names the type that was sent', async () => {
  const answers = [{ id: 'share-0' }, RECORD];
  const sent = stubEndpoints({ 'POST /api/share': () => answers.shift() });
  renderWithProviders(sheet(FIRST));
  fireEvent.change(await passwordField(), { target: { value: '   ' } });
  fireEvent.click(screen.getByRole('radio', { name: 'Public' }));
  await press('Share Indefinitely');
  expect((await screen.findByRole('alert')).textContent).toBe('Failed to create share link');

  await press('Share Indefinitely');
  fireEvent.click(screen.getByRole('radio', { name: 'Private' }));
  await press('Share link');

  expect(screen.getByText('Anyone with the link can access')).toBeTruthy();
  expect(sent.at(-1)?.body).toEqual({ shareType: 'public', conversationId: FIRST });
  expect(fakeShare.shared).toEqual([{ message: expect.stringMatching(/\/secure-share\/share-1\?secret=secret-1$/) }]);
});

test('a chat that is not stored yet is refused without a request', async () => {
  const sent = stubEndpoints({});
  renderWithProviders(sheet('temp-1'));
  await press('Share for 7 Days');
  expect((await screen.findByRole('alert')).textContent).toBe('This conversation cannot be shared yet.');
  expect(sent).toEqual([]);
});
