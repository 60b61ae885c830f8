import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Profiler } from 'react';
import { describe, expect, test, vi } from 'vitest';
import { createStore } from 'zustand';
import type { BranchMetadata } from '@/core/dialog/types';
import { buildMessageRows } from '@/core/message-list/buildMessageRows';
import type { ChatMessage } from '@/core/messages/types';
import { AssistantMessageActions } from '@/messages/actions/AssistantMessageActions';
import type { RowSettings } from '@/messages/types';
import { fakeClipboard } from '@/platform/clipboard/clipboard.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { ChatMessageItem } from './ChatMessageItem';
import { RowSettingsContext } from './RowSettingsContext';

const question = (fields: Partial<ChatMessage> = {}): ChatMessage => ({ role: 'user', content: 'Why?', ...fields });
const answer = (content: string, fields: Partial<ChatMessage> = {}): ChatMessage => ({
  role: 'assistant',
  content,
  ...fields,
});

const answerRoom = createStore(() => 300);

/** Returns the indices of the rows that have been rendered, in order. */
function show(messages: ChatMessage[], given: Partial<RowSettings> = {}): string[] {
  const settings: RowSettings = { catalog: [], chatView: 'basic', isStreaming: false, ...given };
  const drawn: string[] = [];
  renderWithProviders(
    <RowSettingsContext value={settings}>
      {buildMessageRows({ messages, isStreaming: settings.isStreaming }).map((row) => (
        <Profiler key={row.key} id={String(row.index)} onRender={(id) => drawn.push(id)}>
          <ChatMessageItem row={row} answerRoom={answerRoom} />
        </Profiler>
      ))}
    </RowSettingsContext>,
  );
  return drawn;
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const choose = async (name: string) => fireEvent.click(await screen.findByRole('menuitem', { name }));
const buttonLabels = () => screen.queryAllByRole('button').map((button) => button.getAttribute('aria-label'));

test('a streaming answer thinks until it has words, and no other row draws again while it grows', () => {
  const live = createStore(() => '');
  const drawn = show([answer('Earlier'), question(), answer('')], {
    isStreaming: true,
    liveText: { subscribe: live.subscribe, get: live.getState },
  });
  expect(screen.getByText('Thinking…')).toBeTruthy();

  drawn.length = 0;
  act(() => live.setState('<think>Secret</think>Because'));
  expect(screen.getAllByRole('article').map((row) => row.textContent)).toEqual(['Earlier', 'Why?', 'ThoughtBecause']);
  expect(drawn).toEqual(['2']);
  expect(screen.getAllByRole('button', { name: 'Copy' })).toHaveLength(1);

  act(() => live.setState('Three [1]\n\n```tool\ntool_name: websearch\n'));
  expect(screen.getByText('Three [1]')).toBeTruthy();
});

test('stored mentions that are no record or have no title are left out', () => {
  show([question({ mentions: JSON.parse('[null, { "title": {} }, { "id": "a", "title": "Trip" }]') })]);
  expect(screen.getByRole('article').textContent).toBe('Why?Trip');
});

test.each<Partial<ChatMessage>>([
  { durableStreamingStatus: 'interrupted' },
  { metadata: { interrupted_by_user: true } },
])('an answer with %j is marked as stopped, and has its actions even without text', (fields) => {
  show([answer('', fields)]);
  expect(screen.getByRole('article').textContent).toBe('Generation stopped');
  expect(buttonLabels()).toEqual(['Copy']);
});

test('a failed answer keeps the look of its last words, and says what happened unless the chat does', () => {
  const failed = answer('A **bold wo', { durableStreamingStatus: 'error' });
  show([failed, failed], { hasFailed: true });
  const rows = screen.getAllByRole('article').map((row) => row.textContent);
  expect(rows).toEqual(['A bold woThe answer could not be completed.', 'A bold wo']);
});

test.each([
  [true, 'Preparing media…'],
  [false, 'No media was created for this answer.'],
])('only the last row says what became of its media call (preparing: %s)', (isPreparingMedia, line) => {
  const request = answer('<internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool>');
  show([request, request], { isPreparingMedia });
  expect(screen.getAllByRole('article').map((row) => row.textContent)).toEqual(['', line]);
});

describe('the actions of an answer', () => {
  const everything = {
    onRegenerate: vi.fn(),
    onOpenMessageInfo: vi.fn(),
    onOpenFlagMessage: vi.fn(),
    onOpenShareConversation: vi.fn(),
    onDownloadConversation: vi.fn(),
    onToggleTtsPlayback: vi.fn(),
    onOpenTtsOptions: vi.fn(),
  };
  const speech = (state: object) => ({ ...everything, ttsEnabled: true, getMessageAudioState: () => state });

  test.each<[Partial<RowSettings>, string[]]>([
    [{ ...everything, ttsEnabled: true }, ['Share', 'Flag', 'Copy', 'Listen']],
    [{ ...everything, chatView: 'advanced' }, ['Share', 'Flag', 'Copy', 'Regenerate', 'Info']],
    [{ ...everything, chatView: 'advanced', isStreaming: true }, ['Share', 'Flag', 'Copy', 'Info']],
    [{ chatView: 'advanced', ttsEnabled: true }, ['Copy']],
    [speech({ isActive: true, isPaused: true }), ['Share', 'Flag', 'Copy', 'Play', 'Audio options']],
    [speech({ isActive: true, isPlaying: true }), ['Share', 'Flag', 'Copy', 'Pause', 'Audio options']],
    [speech({ isPlaying: true }), ['Share', 'Flag', 'Copy', 'Listen']],
  ])('case %#', (settings, labels) => {
    show([answer('Yes'), question()], settings);
    expect(buttonLabels().filter(Boolean)).toEqual(labels);
  });

  test('hand on the message that they belong to', () => {
    const messages = [question(), answer('Yes')];
    show(messages, { ...everything, chatView: 'advanced' });
    press('Regenerate');
    press('Flag');
    expect(everything.onRegenerate).toHaveBeenCalledWith(messages[1]);
    expect(everything.onOpenFlagMessage).toHaveBeenCalledWith(messages[1], 1);
  });

  test('a copy leaves out reasoning and marks, and is confirmed for a moment', async () => {
    show([answer('<think>Hm</think>A **bold** `word`')]);
    press('Copy');
    await screen.findByRole('button', { name: 'Copied as plain text' });
    expect(fakeClipboard.text).toBe('A bold word');
    await screen.findByRole('button', { name: 'Copy' }, { timeout: 3000 });
  });

  test('a plain copy holds the text around generated media', async () => {
    const content = 'A **cat**:\n\n[MEDIA:image:1]\n\n[MEDIA:music:2]\n\nEnjoy.';
    renderWithProviders(<AssistantMessageActions chatView="basic" content={content} />);
    press('Copy');
    await waitFor(() => expect(fakeClipboard.text).toBe('A cat:\n\nEnjoy.'));
  });

  test('the advanced view can copy the markdown', async () => {
    show([answer('A **bold** word')], { chatView: 'advanced' });
    press('Copy');
    await choose('Copy as Markdown');
    await screen.findByRole('button', { name: 'Copied as markdown' });
    expect(fakeClipboard.text).toBe('A **bold** word');
  });

  test('a copy that failed is not confirmed', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    fakeClipboard.fails = true;
    show([answer('Yes')]);
    press('Copy');
    await waitFor(() => expect(warn).toHaveBeenCalled());
    expect(buttonLabels()).toEqual(['Copy']);
  });
});

test.each([
  ['basic', ['Copy']],
  ['advanced', ['Edit', 'Copy']],
] as const)('the bubble’s menu in the %s view holds %j and copies the stored text', async (chatView, entries) => {
  show([question({ originalContent: 'Shown' })], { chatView, onEditUserMessage: vi.fn() });
  press('Shown');
  expect((await screen.findAllByRole('menuitem')).map((entry) => entry.textContent)).toEqual(entries);
  await choose('Copy');
  await waitFor(() => expect(fakeClipboard.text).toBe('Why?'));
});

test.each([
  { chatView: 'advanced', branchSwitchDisabled: false, text: 'TwoModel B2 / 2', switches: [0] },
  { chatView: 'basic', branchSwitchDisabled: false, text: 'Two2 / 2', switches: [0] },
  { chatView: 'basic', branchSwitchDisabled: true, text: 'Two2 / 2', switches: [] },
] as const)('the last of two answers, $chatView, disabled $branchSwitchDisabled', ({ text, switches, ...settings }) => {
  const shown = answer('Two', { model: { id: 'b', name: 'Model B' } });
  const owner = question({
    nodeId: 'q',
    responses: [answer('One'), shown],
    activeAssistantBranchIndex: 1,
    assistantBranchMetadata: { totalBranches: 2 } as BranchMetadata,
  });
  const onBranchChange = vi.fn();
  show([owner, shown], { ...settings, onBranchChange });
  press('Next branch');
  press('Previous branch');
  expect(screen.getByRole('article', { name: 'Answer from Brimora' }).textContent).toBe(text);
  expect(onBranchChange.mock.calls).toMatchObject(switches.map((index) => [{ ownerNodeId: 'q' }, index]));
});
