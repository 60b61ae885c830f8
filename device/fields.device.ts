/** @jest-environment-options {"phone":"sideways"} */
import { expect, test } from '@jest/globals';
import { act, screen, userEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Dimensions } from 'react-native';
import { CONTROL_SIZE } from '@/composer/toolbar/circularControl';
import { SIDEBAR_WIDTH } from '@/ui/layout/layoutRules';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import { layOut } from './layout/arrange';
import { openChat, startSignedIn } from './support/flows';
import { control, phone } from './support/host';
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

/** As a user can in the system's settings while the app is open. */
async function returnToNormalText(): Promise<void> {
  const window = { ...phone, fontScale: 1 };
  await act(() => Dimensions.set({ window, screen: window }));
  phone.fontScale = 1;
  await settle();
}

/** Whether the composer's last button is in sight as a whole. The others stand in a row with it. */
const seesSend = async () => heightInSight(await find('Send message')) === CONTROL_SIZE;

test("in a low window the field with the focus and the composer's buttons are in sight above the keyboard", async () => {
  phone.fontScale = APP_MAX_FONT_SIZE_MULTIPLIER;
  control.patchSettings({ simplifiedChatView: false });
  await startSignedIn();
  await openChat('Boiling an egg');
  // The sidebar keeps clear of the notch for both.
  expect(layOut().get(await findField(/Brimora/))!.page.x).toBeLessThan(SIDEBAR_WIDTH + 40);

  const countHeadings = () => screen.getAllByRole('heading').length;
  const headings = countHeadings();
  await focus(await findField(/Brimora/));
  await fill(/Brimora/, 'A line\n'.repeat(8));
  await settle();
  expect(await seesSend()).toBe(true);
  // The header has given way, but not its heading.
  expect([screen.queryByRole('button', { name: 'New chat' }), countHeadings()]).toEqual([null, headings]);

  await fill(/Brimora/, '');
  await tap(/^How many minutes/);
  await tap('Edit', { role: 'menuitem', hidden: true });
  await fill(/Brimora/, 'A line\n'.repeat(8));
  await settle();
  expect(await seesSend()).toBe(true);
  await tap('Cancel');
  await hideKeyboard();
  await find('New chat');
  await returnToNormalText();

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
