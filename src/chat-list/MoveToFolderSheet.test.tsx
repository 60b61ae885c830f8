import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ChatFolder } from '@/core/conversations/types';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { signedInPortal } from '@/testing/signedInPortal';
import { MoveToFolderSheet } from './MoveToFolderSheet';

const FOLDERS: ChatFolder[] = [
  { id: 'work', name: 'Work', type: 'chat', share: 'private', show: true },
  { id: 'bots', name: 'Bots', type: 'agent', share: 'private', show: true },
  { id: 'home', name: 'Home', type: 'chat', share: 'private', show: true },
];

function show() {
  const onSelectFolder = vi.fn();
  renderWithProviders(
    <MoveToFolderSheet visible folders={FOLDERS} currentFolderId="work" onClose={() => {}} {...{ onSelectFolder }} />,
  );
  return onSelectFolder;
}

test('offers chat folders only, and the current one takes the chat out', async () => {
  const onSelectFolder = show();
  fireEvent.click(await screen.findByText('Home'));
  fireEvent.click(screen.getByText('Work'));

  expect(onSelectFolder.mock.calls).toEqual([['home'], [null]]);
  expect(screen.queryByText('Bots')).toBeNull();
});

test('a new folder is stored after all others and reported; a refused one keeps its name', async () => {
  const { control } = await signedInPortal({ seed: 'empty' });
  control.patchSettings({ dialogFolders: FOLDERS });
  control.switchOn('settings-save-500', 1);
  const onSelectFolder = show();

  fireEvent.click(await screen.findByRole('button', { name: 'Create folder' }));
  fireEvent.change(screen.getByPlaceholderText('Folder name'), { target: { value: ' Taxes ' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Storage is busy: Try again');
  expect(onSelectFolder).not.toHaveBeenCalled();
  // A pressable learns that it is enabled again in an effect, a moment after it is rendered so.
  await act(async () => {});

  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(onSelectFolder).toHaveBeenCalledOnce());
  expect(control.readSettings().dialogFolders).toEqual([
    ...FOLDERS,
    { id: onSelectFolder.mock.calls[0]?.[0], name: 'Taxes', type: 'chat', share: 'private', show: true },
  ]);
});
