/** @jest-environment-options {"phone":"sideways"} */
import { expect, test } from '@jest/globals';
import { act, userEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { openChat, startSignedIn } from './support/flows';
import { control } from './support/host';
import { focus, heightInSight, hideKeyboard } from './support/keyboard';
import { closeLayers, fill, find, findField, settle, tap } from './support/phone';

/** One line of text: a field of several lines may be higher than its room. */
const LINE_HEIGHT = 40;

async function openFolderForm(): Promise<void> {
  await tap('Open chat settings');
  await tap(/^Add to folder/);
  await tap('Create folder');
}

async function openPicture(): Promise<void> {
  await act(() => router.push('/media/library?type=image'));
  await tap('Tuscan hills');
}

/** How to come to the field of each dialog and sheet that has one, by the field's name. */
const FIELDS: Record<string, () => Promise<void>> = {
  'Chat title': async () => {
    await userEvent.longPress(await find(/Boiling an egg/, { hidden: true }));
    await tap('Rename chat', { role: 'menuitem', hidden: true });
  },
  'Optional Password Protection': () => tap('Share'),
  'Please explain why this content is problematic': () => tap('Flag'),
  Search: openFolderForm,
  'Folder name': openFolderForm,
  'Search…': async () => {
    await fill(/Brimora/, '@');
    await tap(/^Chats/);
  },
  'Reply to Brimora': async () => {
    await fill(/Brimora/, 'A line\n'.repeat(8));
    await tap('Expand composer to fullscreen');
  },
  Title: async () => {
    await openPicture();
    await tap('Rename');
  },
  'New collection name': async () => {
    await openPicture();
    await tap('Collect');
  },
};

test('in a low window the field with the focus is in sight above the keyboard', async () => {
  control.patchSettings({ simplifiedChatView: false });
  await startSignedIn();
  await openChat('Boiling an egg');
  const hidden: string[] = [];
  for (const [name, open] of Object.entries(FIELDS)) {
    await open();
    await settle();
    const field = await findField(name);
    await focus(field);
    if (heightInSight(field) < LINE_HEIGHT) hidden.push(name);
    await hideKeyboard();
    await closeLayers();
  }
  expect(hidden).toEqual([]);
});
