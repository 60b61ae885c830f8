import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useLayoutEffect, useState } from 'react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { useConversation, useConversations, useSettings } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { watchOpenChatSettings } from '@/state/chat-settings/watchOpenChatSettings';
import { useAppStore } from '@/state/useAppStore';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { signedInPortal } from '@/testing/signedInPortal';
import { DEMO_CHATS, DEMO_FOLDERS } from '../../portal/seed/ids.ts';
import { ChatSettingsSheet } from './ChatSettingsSheet';
import { ConversationSettingsSheet } from './ConversationSettingsSheet';

/** Is in the folder "Travel". */
const CHAT = DEMO_CHATS.tools;
const DIALOG = `/api/storage?type=dialog&id=${CHAT}`;
const PATCH = { method: 'PATCH', path: '/api/storage?type=dialog' };
const REFUSAL = { status: 500, body: { error: 'The disk is full' } };
const MODEL = { ...AutoModelVirtual, id: 'thinker', supportsReasoningEffort: true, supportsFastMode: true };

const onAttach = vi.fn<(files: unknown[]) => void>();

function Chat({ id }: { id: string | null }) {
  const [sheet, setSheet] = useState<string | null>(null);
  useConversations();
  useSettings();
  useConversation(id);
  useLayoutEffect(() => {
    useAppStore.getState().setActiveConversationId(id);
    return watchOpenChatSettings();
  }, [id]);
  const key = id ?? CHAT_SETTINGS_DRAFT_KEY;
  const closeIf = (name: string) => () => setSheet((open) => (open === name ? null : open));
  return (
    <>
      <button onClick={() => setSheet('add')}>add</button>
      <button onClick={() => setSheet('options')}>options</button>
      <ChatSettingsSheet visible={sheet === 'add'} conversationId={key} onAttach={onAttach} onClose={closeIf('add')} />
      <ConversationSettingsSheet
        visible={sheet === 'options'}
        settingsKey={key}
        model={MODEL}
        models={[MODEL]}
        onSelectModel={() => {}}
        onClose={closeIf('options')}
      />
    </>
  );
}

async function openChat(id: string | null, { slowRead = false } = {}) {
  const { control } = await signedInPortal({ seed: 'demo' });
  if (slowRead) control.addFault({ method: 'GET', path: DIALOG, delayMs: 3000 });
  renderWithProviders(<Chat id={id} />, { queryClient });
  await waitFor(() => expect(queryClient.isFetching()).toBe(slowRead ? 1 : 0));
  return { control, patches: () => control.requests(PATCH).map(({ body }) => body) };
}

async function press(role: string, ...names: (string | RegExp)[]) {
  for (const name of names) fireEvent.click(await screen.findByRole(role, { name }));
}

const held = (key = CHAT) => useChatSettingsStore.getState().get(key);
const alertText = async () => (await screen.findByRole('alert')).textContent;
const sheetGone = () => waitFor(() => expect(screen.queryByRole('dialog', { hidden: true })).toBeNull());
const listedFolderId = () =>
  queryClient.getQueryData<Conversation[]>(queryKeys.conversations)?.find(({ id }) => id === CHAT)?.folderId;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  onAttach.mockClear();
  await runAccountChangeCleanups();
});

describe('model options', () => {
  it('drops a staged value on the way back, and sends nothing for a new chat', async () => {
    const { patches } = await openChat(null);
    await press('button', 'options', /^Reasoning Effort/);
    await press('radio', /^High/);
    await press('button', 'Go back', /^Fast/);
    await press('radio', /^On/);
    await press('button', 'Apply');
    await screen.findByRole('button', { name: /^Fast\s*On$/ });
    expect(held(CHAT_SETTINGS_DRAFT_KEY).ai).toEqual({ fastMode: true });
    expect(patches()).toEqual([]);
  });

  it('uses a refused value, and says so until the sheet closes', async () => {
    const { control } = await openChat(CHAT);
    control.addFault({ ...PATCH, ...REFUSAL });
    await press('button', 'options', /^Reasoning Effort/);
    await press('radio', /^High/);
    await press('button', 'Apply');
    expect(await alertText()).toBe('The disk is full');
    expect(held().ai.reasoningEffort).toBe('high');

    await press('button', 'Close chat settings');
    await sheetGone();
    await press('button', 'options');
    await screen.findByRole('button', { name: /^Reasoning Effort\s*High$/ });
    expect(screen.queryByRole('alert')).toBeNull();
  });

  it('lets a slow Apply disturb neither the view nor the value that came after it', async () => {
    const { control, patches } = await openChat(CHAT);
    control.addFault({ ...PATCH, delayMs: 500, times: 1 });
    await press('button', 'options', /^Fast/);
    await press('radio', /^On/);
    await press('button', 'Apply', 'Go back', /^Reasoning Effort/);
    await press('radio', /^Low/);
    await waitFor(() => expect(held().ai.fastMode).toBe(true));

    await press('button', 'Apply');
    await waitFor(() => expect(held().ai).toMatchObject({ fastMode: true, reasoningEffort: 'low' }));
    expect(patches()).toEqual([{ fastMode: true }, { reasoningEffort: 'low' }]);
  });

  it('replaces a staged value when another one is stored meanwhile', async () => {
    await openChat(null);
    await press('button', 'options', /^Temperature/);
    const slider = await screen.findByRole('slider');
    fireEvent.keyDown(slider, { key: 'Home' });
    expect(slider.getAttribute('aria-valuetext')).toBe('0.1');
    act(() => useChatSettingsStore.getState().patch(CHAT_SETTINGS_DRAFT_KEY, { ai: { temperature: 1.5 } }));
    expect(slider.getAttribute('aria-valuetext')).toBe('1.0');
    await press('button', 'Reset to default');
    expect(slider.getAttribute('aria-valuetext')).toBe('0.7');
  });
});

describe('the folder', () => {
  it('is put back after a refused move, so that the second try moves and does not clear', async () => {
    const { control, patches } = await openChat(CHAT);
    control.addFault({ ...PATCH, ...REFUSAL, times: 1 });
    await press('button', 'add', /^Add to folder/, 'Work');
    expect(await alertText()).toBe('The disk is full');
    await waitFor(() =>
      expect([held().folderId, listedFolderId()]).toEqual([DEMO_FOLDERS.travel, DEMO_FOLDERS.travel]),
    );

    await press('button', 'Work', /^Add to folder\s*Work$/);
    await waitFor(() => expect(listedFolderId()).toBe(DEMO_FOLDERS.work));
    await press('button', 'Work', /^Add to folder\s*None$/);
    await waitFor(() =>
      expect(patches()).toEqual([{ folderId: DEMO_FOLDERS.work }, { folderId: DEMO_FOLDERS.work }, { folderId: null }]),
    );
  });

  it('keeps a new name while it is not saved, and lets go of it once it is, even when the move fails', async () => {
    const { control } = await openChat(CHAT);
    control.addFault(
      { method: 'POST', path: '/api/storage?type=settings', status: 500, times: 1 },
      { ...PATCH, ...REFUSAL },
    );
    await press('button', 'add', /^Add to folder/, 'Create folder');
    fireEvent.change(screen.getByPlaceholderText('Folder name'), { target: { value: ' Taxes ' } });
    await press('button', 'Save');
    await screen.findByRole('alert');
    await press('button', 'Save');

    expect(await alertText()).toBe('The disk is full');
    expect(screen.queryByPlaceholderText('Folder name')).toBeNull();
    expect(screen.getAllByRole('button', { name: 'Taxes' })).toHaveLength(1);
    expect(held().folderId).toBe(DEMO_FOLDERS.travel);
  });

  it('is left alone by changes made while the conversation is still loading', async () => {
    const { control, patches } = await openChat(CHAT, { slowRead: true });
    await press('button', 'add', 'Chat Settings', /^Encryption/);
    await press('radio', /^Disabled/);
    await press('button', 'Go back', /^Plugins/);
    await press('radio', 'Off');
    await waitFor(() => expect(patches()).toEqual([{ plugins: [] }]));
    await waitFor(() => expect(control.readSettings().orvaneMode).toBe('disabled'));
  });
});

describe('the hub', () => {
  it('keeps a refused plugin choice, and says so until the next change', async () => {
    const { control } = await openChat(CHAT);
    control.addFault({ ...PATCH, ...REFUSAL, times: 1 });
    await press('button', 'add', 'Chat Settings', /^Plugins/);
    await press('checkbox', /^Weather/);
    expect(await alertText()).toBe('The disk is full');
    expect(held().plugins.selectedIds).toContain('weather');

    await press('button', 'Go back', /^Plugins/);
    expect(await alertText()).toBe('The disk is full');
    await press('radio', 'Off');
    expect(screen.queryByRole('alert')).toBeNull();
    await waitFor(() => expect(control.requests(PATCH)).toHaveLength(2));
  });

  it('lets go of the ticked plugins when the choice goes back to "Auto", also in what is stored', async () => {
    const { control } = await openChat(CHAT);
    await press('button', 'add', 'Chat Settings', /^Plugins/);
    await press('checkbox', /^Weather/);
    await waitFor(() => expect(control.readConversation(CHAT)?.plugins).toContain('weather'));
    await press('radio', 'Auto');
    await waitFor(() => expect(control.readConversation(CHAT)?.plugins).toEqual([]));
    await act(() => queryClient.refetchQueries());
    expect(held().plugins).toEqual({ selectionMode: 'auto', selectedIds: [] });
  });

  it('keeps a refused chat view, and says so', async () => {
    const { control } = await openChat(null);
    control.addFault({ method: 'POST', path: '/api/storage?type=settings', ...REFUSAL });
    await press('button', 'add', /^Chat View/);
    await press('radio', /^Advanced/);
    expect(await alertText()).toBe('The disk is full');
    expect(held(CHAT_SETTINGS_DRAFT_KEY).chatView).toBe('advanced');
  });

  it('leaves the privacy mode to the administrator who controls it', async () => {
    const { control } = await openChat(CHAT);
    control.switchOn('policy-locks-all');
    await press('button', 'add', 'Chat Settings', /^Encryption/);
    await screen.findByText('Your administrator controls Orvane mode for this account.');
    await press('radio', /^Disabled/);
    expect(control.requests({ method: 'POST', path: '/api/storage?type=settings' })).toEqual([]);
  });

  it('restores knowledge and plugins for good, and leaves the folder and the privacy mode', async () => {
    const { control } = await openChat(CHAT);
    await press('button', 'add', 'Chat Settings', /^Plugins/);
    await press('checkbox', /^Weather/);
    await press('button', 'Go back', /^Knowledge Context/);
    await press('switch', 'Memories');
    await press('button', 'Go back', /^Encryption/);
    await press('radio', /^Preview Mode/);
    await waitFor(() => expect(control.readSettings().orvaneMode).toBe('preview'));

    await press('button', 'Go back', 'Restore Default Settings');
    await waitFor(() => expect(control.readConversation(CHAT)?.plugins).toEqual([]));
    await act(() => queryClient.refetchQueries());
    expect(control.readSettings().orvaneMode).toBe('preview');
    await waitFor(() =>
      expect(held()).toMatchObject({
        encryptionMode: 'preview',
        knowledgeContext: { memories: false },
        plugins: { selectionMode: 'auto', selectedIds: [] },
        folderId: DEMO_FOLDERS.travel,
      }),
    );
  });
});

describe('attaching', () => {
  it.each([
    [
      'Camera',
      { uri: 'a', size: 5 },
      { filename: expect.stringMatching(/^photo-.{36}\.jpg$/), mimeType: 'image/jpeg' },
    ],
    ['Photos', { uri: 'a', name: 'b.png', mimeType: 'image/png' }, { filename: 'b.png', mimeType: 'image/png' }],
    ['Files', { uri: 'a', name: 'b.pdf', size: 5 }, { filename: 'b.pdf', size: 5, processing_mode: 'direct' }],
  ])('hands on what %s gave, and closes', async (tile, picked, expected) => {
    await openChat(null);
    fakePickers.picks = [picked];
    await press('button', 'add', tile);
    await sheetGone();
    expect(onAttach.mock.calls).toEqual([[[{ uri: 'a', processing_mode: 'secure', ...expected }]]]);
  });

  it('tells of a refused permission at the next opening, until the next pick', async () => {
    await openChat(null);
    fakePickers.cameraAllowed = false;
    await press('button', 'add', 'Camera');
    await sheetGone();
    await press('button', 'add');
    expect(await alertText()).toBe('Camera permission is required to take photos.');

    await press('button', 'Files');
    await sheetGone();
    await press('button', 'add');
    await screen.findByRole('dialog');
    expect(screen.queryByRole('alert')).toBeNull();
    expect(onAttach).not.toHaveBeenCalled();
  });
});
